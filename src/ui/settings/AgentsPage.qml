import QtQuick
import Vebo

// The switches for terminal sessions, jobs and the phone, and what the agents have used.
Flickable {
    id: page

    required property AppModel model

    objectName: "agents"
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    contentHeight: sections.height + 6

    AgentsViewModel {
        id: view
        model: page.model
    }

    Column {
        id: sections
        width: page.width
        spacing: 12

        NotchSection {
            title: view.texts.sessions

            Item {
                width: parent.width
                height: Math.max(status.height, connection.height) + 4

                Rectangle {
                    id: dot
                    objectName: "agents.dot"
                    x: 4
                    anchors.verticalCenter: parent.verticalCenter
                    width: 7
                    height: 7
                    radius: 3.5
                    color: page.model.jobs.hooksConnected ? Colors.green : Colors.white(0.25)
                }
                PlainText {
                    id: status
                    objectName: "agents.status"
                    anchors { left: dot.right; right: connection.left; margins: 8 }
                    anchors.verticalCenter: parent.verticalCenter
                    text: page.model.jobs.hookStatus
                    size: 11.5
                    color: Colors.white(0.75)
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                }
                Chip {
                    id: connection
                    objectName: "agents.connectChip"
                    anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }
                    symbol: page.model.jobs.hooksConnected ? "xmark" : "link"
                    text: page.model.jobs.hooksConnected ? view.texts.disconnect : view.texts.connect
                    filled: !page.model.jobs.hooksConnected
                    onTapped: view.tapConnection()
                }
            }
            PlainText {
                width: parent.width
                padding: 4
                text: view.texts.explanation
                size: 10.5
                color: Colors.white(0.45)
                wrapMode: Text.Wrap
            }
            NotchToggle {
                objectName: "agents.announce"
                title: view.texts.announce
                isOn: Settings.announceExternal
                onEdited: isOn => Settings.announceExternal = isOn
            }
        }

        NotchSection {
            title: view.texts.jobs

            NotchToggle {
                title: view.texts.changes
                subtitle: view.texts.changesDetail
                isOn: Settings.speakDiffSummary
                onEdited: isOn => Settings.speakDiffSummary = isOn
            }
            NotchToggle {
                title: view.texts.worktrees
                subtitle: view.texts.worktreesDetail
                isOn: Settings.autoWorktree
                onEdited: isOn => Settings.autoWorktree = isOn
            }
        }

        PhoneSection {
            view: view
        }

        NotchSection {
            title: view.texts.usage

            PlainText {
                objectName: "agents.usage"
                width: parent.width
                padding: 4
                text: page.model.jobs.usageLine
                size: 11.5
                color: Colors.white(0.8)
                wrapMode: Text.Wrap
            }
        }
    }

    ScrollFade { view: page }
}
