import QtQuick
import Vebo

// All jobs in a row, and the run of one of them.
Item {
    id: page

    function showRun() {
        if (runs.current)
            runs.current.leave()
        runs.current = view.run ? shownRun.createObject(runs, { isFirst: !runs.current }) : null
    }

    JobsViewModel {
        id: view
        onRunChanged: page.showRun()
    }

    PlainText {
        objectName: "jobs.empty"
        width: parent.width
        text: view.emptyText
        size: 12.5
        color: Colors.white(0.5)
        wrapMode: Text.Wrap
    }

    SidewaysScroll {
        id: strip
        objectName: "jobs.strip"
        width: parent.width
        height: chips.height
        contentWidth: chips.width
        wheelModifiers: Qt.KeyboardModifierMask

        ScrollFade { view: strip; direction: Qt.Horizontal }
        Row {
            id: chips
            spacing: 6
            onPositioningComplete: {
                for (let place = 0; place < jobs.count; ++place) {
                    const chip = jobs.itemAt(place)
                    if (chip?.job.isFocused)
                        strip.reveal(chip)
                }
            }

            Repeater {
                id: jobs
                model: view.jobs

                JobChipView {
                    required property var shows

                    job: shows
                    onTapped: AppModel.actions?.focusJob(shows.id)
                }
            }
        }
    }

    Item {
        id: runs

        property Item current: null

        anchors { fill: parent; topMargin: strip.height > 0 ? strip.height + 10 : 0 }
        clip: true
    }

    // Another run comes from below, while the former one goes there.
    readonly property Component shownRun: RunView {
        id: shown

        required property bool isFirst

        function leave() {
            enabled = false
            presence.target = 0
        }

        width: runs.width
        height: runs.height
        y: (1 - presence.value) * runs.height
        opacity: presence.value

        SpringValue {
            id: presence
            target: shown.isFirst ? 1 : 0
            spring: NotchMotion.run
            onMovingChanged: {
                if (!moving && target === 0 && !shown.enabled)
                    shown.destroy()
            }
        }
        Component.onCompleted: presence.target = 1
    }
}
