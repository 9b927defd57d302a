import QtQuick
import Vebo

NavRow {
    required property var row

    symbol: row.shows.symbol
    tint: row.shows.tint
    title: row.shows.title
    value: row.shows.value
    onTapped: row.act("tap")
}
