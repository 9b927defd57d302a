import QtQuick
import Vebo

// One run of an agent: its task, what it writes and does, and what it asks.
Item {
    id: view

    property Item card: null
    property bool isShown: false
    // What the card takes of the height, with 8 points above it and 6 below.
    readonly property double room: card ? opening.value * (card.height + 14) : 0

    function hasKeyboard(item) {
        let reached = Window.activeFocusItem
        while (reached && reached !== item)
            reached = reached.parent
        return reached !== null
    }

    function showCard() {
        if (card) {
            if (hasKeyboard(card))
                forceActiveFocus() // so that Tab goes on from here
            card.leave()
        }
        if (run.requestID)
            card = asked.createObject(view, { fadesIn: isShown })
        if (isShown)
            opening.target = run.requestID ? 1 : 0
        else
            opening.jump(run.requestID ? 1 : 0)
    }

    Component.onCompleted: isShown = true

    ShownRun {
        id: run
        onRequestIDChanged: view.showCard()
    }

    PlainText {
        id: prompt
        objectName: "run.prompt"
        width: parent.width
        text: run.prompt
        weight: Font.Medium
        color: Colors.white(0.45)
    }

    PlainText {
        objectName: "run.thinking"
        y: rows.y
        text: run.thinking
        size: 13
        color: Colors.white(0.5)
    }

    // Whatever is new is in view, unless the user has scrolled up.
    FadingList {
        id: rows
        objectName: "run.transcript"

        property bool follows: true

        function follow() {
            if (follows)
                positionViewAtEnd()
        }

        y: prompt.height + 8
        width: parent.width
        height: Math.max(parent.height - y - Math.max(view.room, 8), 0)
        spacing: 8
        model: run.transcript
        onMovementStarted: follows = false
        onMovementEnded: follows = atYEnd
        onHeightChanged: follow()
        onContentHeightChanged: Qt.callLater(follow)

        delegate: ReplyItemRow { width: rows.width }

        Connections {
            target: run.transcript
            function onFollowed() { rows.follow() }
        }
    }

    // The card's place grows out of the bottom edge.
    SpringValue {
        id: opening
        spring: NotchMotion.drip
    }
    readonly property Component asked: PermissionCard {
        width: view.width
        y: view.height - view.room + 8
        tallest: view.height - rows.y - 14
    }
}
