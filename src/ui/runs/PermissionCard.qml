import QtQuick
import Vebo

// What an agent asks its user, and the answers.
Rectangle {
    id: card

    // What doesn't fit then scrolls.
    required property double tallest
    required property bool fadesIn

    property bool showsDetail: false

    readonly property var content: view.content

    function leave() {
        enabled = false
        height = height // stays as it was
        presence.target = 0
    }

    objectName: "permissionCard"
    height: 10 + header.height + 8 + body.height + 8 + chips.height + 10
    radius: 14
    color: Qt.alpha(content.tint, 0.12)
    border.color: Qt.alpha(content.tint, 0.35)
    opacity: presence.value
    Component.onCompleted: presence.target = 1

    PermissionCardModel { id: view }
    SpringValue {
        id: presence
        target: card.fadesIn ? 0 : 1
        spring: NotchMotion.drip
        onMovingChanged: {
            if (!moving && target === 0)
                card.destroy()
        }
    }

    Item {
        id: header
        x: 10
        y: 10
        width: parent.width - 20
        height: title.height

        Symbol {
            id: mark
            anchors.verticalCenter: parent.verticalCenter
            name: card.content.symbol
            size: 13
            color: card.content.tint
        }
        PlainText {
            id: title
            objectName: "permissionCard.title"
            anchors { left: mark.right; leftMargin: 6; right: hint.left; rightMargin: 12 }
            text: card.content.title
            weight: Font.DemiBold
            maximumLineCount: 1
        }
        PlainText {
            id: hint
            objectName: "permissionCard.hint"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            text: card.content.hint
            size: 10
            color: Colors.white(0.4)
        }
    }

    Flickable {
        id: body
        objectName: "permissionCard.body"
        x: 10
        y: header.y + header.height + 8
        width: parent.width - 20
        height: Math.min(contentHeight, card.tallest - header.height - chips.height - 36)
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        contentHeight: request.height

        Loader {
            id: request
            width: body.width
            active: card.content.title
            sourceComponent: view.question ? question : card.content.plan ? plan : tool
        }
    }
    ScrollFade {
        view: body
        ground: Qt.tint("black", card.color)
    }
    ScrollMark {
        view: body
        color: card.content.tint
    }

    readonly property Component question: QuestionBody { request: view }
    readonly property Component plan: PlanText {
        content: card.content
        isOpen: card.showsDetail
        onToggled: card.showsDetail = !card.showsDetail
    }
    readonly property Component tool: RequestText {
        content: card.content
        isOpen: card.showsDetail
        onToggled: card.showsDetail = !card.showsDetail
    }

    Row {
        id: chips
        anchors { right: parent.right; rightMargin: 10; bottom: parent.bottom; bottomMargin: 10 }
        spacing: 6

        Chip {
            objectName: "permissionCard.deny"
            symbol: "xmark"
            text: card.content.deny
            onTapped: view.deny()
        }
        Chip {
            objectName: "permissionCard.always"
            visible: text
            symbol: "checkmark.seal"
            text: card.content.always
            tint: card.content.tint
            onTapped: view.allowAlways()

            Hint {
                text: card.content.alwaysHelp
                stage: card
                above: true
            }
        }
        Chip {
            objectName: "permissionCard.allow"
            visible: text
            symbol: "checkmark"
            text: card.content.allow
            tint: card.content.tint
            filled: true
            onTapped: view.allow()
        }
        Chip {
            objectName: "permissionCard.send"
            visible: text
            symbol: "arrow.up"
            text: card.content.send
            tint: card.content.tint
            filled: true
            dimmed: view.picked.length === 0
            onTapped: view.submit()
        }
    }
}
