import QtQuick
import Vebo

// Text whose words can be selected and copied.
FlowText {
    Accessible.role: Accessible.StaticText
    Accessible.name: text
}
