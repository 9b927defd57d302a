import QtQuick
import Vebo

// A page that is made of rows.
Item {
    id: page

    readonly property double above: head.height > 0 ? head.height + 10 : 0
    readonly property double below: foot.height > 0 ? foot.height + 14 : 0

    // A short page keeps its lowest row in one place, for a finger that taps it again and again.
    implicitHeight: Math.max(above + body.height + below, 148)

    RowsViewModel { id: view }

    // Nobody tells when a permission comes or goes.
    Timer {
        interval: 1500
        repeat: true
        running: page.visible
        onTriggered: view.refresh()
    }

    RowColumn {
        id: head
        list: view.top
    }

    Flickable {
        id: scroll

        objectName: "rows.scroll"
        y: page.above
        width: page.width
        height: page.height - page.above - page.below
        contentHeight: body.height + (interactive ? 6 : 0)
        interactive: body.height > height + 1
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        onInteractiveChanged: contentY = 0

        RowColumn {
            id: body
            list: view.body
            spacing: view.spacing
        }
    }

    ScrollFade { view: scroll }
    ScrollMark { view: scroll }

    RowColumn {
        id: foot
        y: page.height - height - 6
        list: view.bottom
        spacing: 8
    }
}
