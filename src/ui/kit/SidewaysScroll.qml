import QtQuick
import Vebo

// Content wider than its place. The wheel scrolls it with the Shift key, or with any where
// nothing else scrolls.
Flickable {
    id: scroll

    property alias wheelModifiers: wheel.acceptedModifiers

    function scrollTo(left) {
        contentX = Math.max(0, Math.min(left, contentWidth - width))
    }
    // Brings an item into view, and a little of its neighbours.
    function reveal(item) {
        const margin = 30
        scrollTo(Math.max(Math.min(contentX, item.x - margin),
                          item.x + item.width + margin - width))
    }

    clip: true
    flickableDirection: Flickable.HorizontalFlick
    boundsBehavior: Flickable.StopAtBounds
    interactive: contentWidth > width
    contentHeight: height

    FocusInView { view: scroll }
    WheelHandler {
        id: wheel
        acceptedModifiers: Qt.ShiftModifier
        onWheel: event => scroll.scrollTo(scroll.contentX - event.angleDelta.y / 2)
    }
}
