import QtQuick
import Vebo

// What goes on now, and what to ask next.
Column {
    id: page

    spacing: 14

    HomeViewModel { id: view }

    Row {
        spacing: 12

        NotchMascot {
            width: 52
            height: 52
        }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            width: page.width - 64
            spacing: 4

            CrossFadingText {
                objectName: "home.headline"
                width: parent.width
                text: view.title.headline
                size: 20
                weight: Font.Bold
                design: "rounded"
            }
            Item {
                width: parent.width
                height: badge.height

                MicrophonePill {
                    anchors { left: parent.left; verticalCenter: parent.verticalCenter }
                    width: Math.min(implicitWidth, badge.x - 8)
                    title: view.title
                    onTapped: Settings.wakeWordEnabled = !Settings.wakeWordEnabled
                }
                BrainsBadge {
                    id: badge
                    anchors.right: parent.right
                    onTapped: AppModel.notch.navigate("ai")
                }
            }
        }
    }

    // By their files' names, so that what few need isn't read before the page appears.
    Loader {
        active: AppModel.music.nowPlaying !== undefined
        visible: active
        width: page.width
        source: "../music/NowPlayingRow.qml"
    }

    Column {
        visible: AppModel.notch.notices.length > 0
        width: page.width
        spacing: 4

        Repeater {
            model: AppModel.notch.notices

            Chip {
                required property var modelData

                objectName: "home.notice"
                width: Math.min(implicitWidth, page.width)
                symbol: modelData.symbol
                text: modelData.text
                tint: Colors.orange
                onTapped: AppModel.notch.dismissNotice(modelData.text)
            }
        }
    }

    SidewaysScroll {
        objectName: "home.timers"
        visible: view.timers.count > 0
        width: page.width
        height: timers.height
        contentWidth: timers.width

        Row {
            id: timers
            spacing: 6

            Repeater {
                model: view.timers

                TimerChip {
                    required property var shows

                    timer: shows
                    onTapped: AppModel.actions?.cancelTimer(shows.id)
                }
            }
        }
    }

    Column {
        visible: view.jobs.count > 0
        width: page.width
        spacing: 4

        Repeater {
            model: view.jobs

            AgentRow {
                required property var shows

                job: shows
                onTapped: view.tapJob(shows.id)
            }
        }
    }

    Loader {
        active: AppModel.voice.lastAnswer !== ""
        visible: active
        width: page.width
        source: "LastAnswer.qml"
    }

    Column {
        visible: view.projects.count > 0
        width: page.width
        spacing: 4

        Repeater {
            model: view.projects

            ProjectRow {
                required property var shows

                project: shows
                onTapped: view.tapProject(shows.name, shows.path)
            }
        }
    }

    Row {
        spacing: 6

        Repeater {
            model: view.suggestions

            Chip {
                required property var modelData
                required property int index

                objectName: "home.suggestion"
                symbol: modelData.symbol
                text: modelData.text
                onTapped: view.tapSuggestion(index)
            }
        }
    }
}
