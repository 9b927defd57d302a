import QtQuick
import Vebo

// Shows the model's page. The next page comes in while the former one leaves.
Item {
    id: router

    required property AppModel model
    required property Settings settings
    // What the open notch is higher than its page.
    required property double heightAround

    property PageFrame current: null

    function show(page) {
        const push = model.navDirection !== "pop"
        if (current)
            current.leave(push ? -44 : 44)
        current = frame.createObject(router, { page: page, origin: current ? (push ? 44 : -44) : 0 })
    }

    clip: true
    Component.onCompleted: show(model.page)

    Connections {
        target: router.model
        function onPageChanged() { router.show(router.model.page) }
    }

    Component {
        id: frame

        PageFrame {
            width: router.width
            height: router.height
            model: router.model
            settings: router.settings
            onContentMeasured: height => router.model.fit(page, height + router.heightAround)
        }
    }
}
