import QtQuick
import Vebo

// Shows the model's page. The next page comes in while the former one leaves.
Item {
    id: router

    // The page has its final height at once, while the router grows to it.
    required property double pageHeight
    required property double heightAround // of the notch

    property PageFrame current: null

    function show(page) {
        const push = AppModel.notch.navDirection !== "pop"
        if (current)
            current.leave(push ? -44 : 44)
        current = frame.createObject(stage, { page: page, origin: current ? (push ? 44 : -44) : 0 })
    }

    Component.onCompleted: show(AppModel.notch.page)

    Connections {
        target: AppModel.notch
        function onPageChanged() { router.show(AppModel.notch.page) }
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

    readonly property Component frame: PageFrame {
        width: router.width
        height: router.pageHeight
        heightAround: router.heightAround
    }
}
