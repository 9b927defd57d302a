import QtQuick
import Vebo

// A page's content; where `scrolls` is set, as high as it likes to be.
Flickable {
    id: scroll

    required property bool scrolls

    readonly property double endRoom: 10

    signal contentMeasured(double height)

    function load(source, properties) { content.setSource(source, properties) }

    interactive: scrolls
    flickableDirection: Flickable.VerticalFlick
    contentHeight: scrolls ? content.height + endRoom : height

    Loader {
        id: content
        width: scroll.width
        height: scroll.scrolls && item ? item.implicitHeight : scroll.height
        onHeightChanged: {
            if (scroll.scrolls && item)
                scroll.contentMeasured(height + scroll.endRoom)
        }
    }

    ScrollFade { view: scroll }
}
