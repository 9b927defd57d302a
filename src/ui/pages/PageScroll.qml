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

    // What the keyboard reaches is in sight.
    readonly property Item reached: Window.activeFocusItem
    onReachedChanged: {
        let item = reached
        while (item && item !== content)
            item = item.parent
        if (!item || !scrolls)
            return
        const margin = 30 // for the fade
        const top = reached.mapToItem(content, 0, 0).y - margin
        const bottom = top + reached.height + 2 * margin
        if (top < contentY)
            contentY = Math.max(top, 0)
        else if (bottom > contentY + height)
            contentY = Math.min(bottom, contentHeight) - height
    }

    ScrollFade { view: scroll }
}
