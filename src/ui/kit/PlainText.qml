import QtQuick
import Vebo

// Text exactly as it is, whatever signs it holds. What has no room ends in an ellipsis,
// and without words it takes none.
Text {
    property double size: 12
    property int weight: Font.Normal
    property string design
    property double tracking: 0

    visible: text
    font: Type.font(size, weight, design, tracking)
    color: "white"
    textFormat: Text.PlainText
    elide: Text.ElideRight

    Accessible.role: Accessible.StaticText
    Accessible.name: text
    Accessible.ignored: !visible
}
