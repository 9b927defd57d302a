import QtQuick

// Content wider than its place. The wheel scrolls it with the Shift key.
Flickable {
    id: scroll

    clip: true
    flickableDirection: Flickable.HorizontalFlick
    boundsBehavior: Flickable.StopAtBounds
    interactive: contentWidth > width
    contentHeight: height

    WheelHandler {
        acceptedModifiers: Qt.ShiftModifier
        onWheel: event => {
            const left = scroll.contentX - event.angleDelta.y / 2
            scroll.contentX = Math.max(0, Math.min(left, scroll.contentWidth - scroll.width))
        }
    }
}
