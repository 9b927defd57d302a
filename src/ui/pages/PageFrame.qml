import QtQuick
import Vebo

// One page on its way in, on show, or on its way out, after which it destroys itself.
PageScroll {
    id: frame

    required property AppModel model
    required property string page
    // How far to the side it begins; 0 for a page that is there at once.
    required property double origin

    property bool isLeaving: false

    function leave(side) {
        isLeaving = true
        height = height // stays as it was
        place.target = side
        presence.target = 0
    }

    scrolls: Pages.needsScroll(page)
    enabled: !isLeaving
    transformOrigin: Item.Top
    x: place.value
    opacity: presence.value
    scale: 0.98 + 0.02 * presence.value

    SpringValue {
        id: place
        target: frame.origin
        spring: NotchMotion.page
    }
    SpringValue {
        id: presence
        target: frame.origin === 0 ? 1 : 0
        spring: NotchMotion.page
        onMovingChanged: {
            if (!moving && frame.isLeaving)
                frame.destroy()
        }
    }

    Component.onCompleted: {
        load(Qt.resolvedUrl(Pages.view(page)), { model: model })
        place.target = 0
        presence.target = 1
    }
}
