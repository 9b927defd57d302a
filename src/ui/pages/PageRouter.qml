import QtQuick
import Vebo

// Shows the model's page. The next page comes in while the former one leaves.
Item {
    id: router

    required property AppModel model
    // The page has its final height at once, while the router grows to it.
    required property double pageHeight

    signal contentMeasured(string page, double height)

    property PageFrame current: null

    function show(page) {
        const push = model.notch.navDirection !== "pop"
        if (current)
            current.leave(push ? -44 : 44)
        current = frame.createObject(stage, { page: page, origin: current ? (push ? 44 : -44) : 0 })
    }

    Component.onCompleted: show(model.notch.page)

    Connections {
        target: router.model.notch
        function onPageChanged() { router.show(router.model.notch.page) }
    }

    // Pages are cut off a little outside, where scroll marks and the mascot's dust reach.
    Item {
        anchors { fill: parent; leftMargin: -8; rightMargin: -8; topMargin: -4 }
        clip: true

        Item {
            id: stage
            objectName: "page.stage"
            x: 8
            y: 4
        }
    }

    Component {
        id: frame

        PageFrame {
            width: router.width
            height: router.pageHeight
            model: router.model
            onContentMeasured: height => router.contentMeasured(page, height)
        }
    }
}
