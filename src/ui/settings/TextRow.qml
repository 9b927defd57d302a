import QtQuick
import Vebo

RowText {
    required property var row

    words: row.shows
}
