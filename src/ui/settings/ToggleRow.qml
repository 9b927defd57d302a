import QtQuick
import Vebo

NotchToggle {
    required property var row

    title: row.shows.title
    subtitle: row.shows.subtitle
    subtitleColor: row.shows.subtitleColor
    tint: row.shows.tint
    isOn: row.shows.value
    onEdited: isOn => row.act("edit", isOn)
}
