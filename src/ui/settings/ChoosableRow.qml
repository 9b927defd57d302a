import QtQuick
import Vebo

VoiceRow {
    required property var row

    title: row.shows.title
    subtitle: row.shows.subtitle
    selected: row.shows.isChosen
    hasPreview: previewLabel
    previewLabel: row.shows.preview
    onChosen: row.act("choose")
    onPreviewed: row.act("preview")
}
