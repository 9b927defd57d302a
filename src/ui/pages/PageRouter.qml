import QtQuick
import Vebo

// Shows the model's page. The next page comes in while the former one leaves.
Item {
    id: router

    required property AppModel model
    required property Settings settings
    // The page has its final height at once, while the router grows to it.
    required property double pageHeight

    signal contentMeasured(string page, double height)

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
            height: router.pageHeight
            model: router.model
            settings: router.settings
            onContentMeasured: height => router.contentMeasured(page, height)
        }
    }
}
