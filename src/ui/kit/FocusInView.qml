import QtQuick

// Scrolls a view to what the keyboard reaches in it.
Item {
    required property Flickable view

    readonly property Item reached: Window.activeFocusItem

    // Where a view of this size shows the whole range and a little around it.
    function scrolled(from, start, length, size, whole) {
        const margin = 30 // for the fade
        const shown = Math.min(Math.max(from, start + length + margin - size), start - margin)
        return Math.max(0, Math.min(shown, whole - size))
    }

    onReachedChanged: {
        let item = reached
        while (item && item !== view.contentItem)
            item = item.parent
        if (!item)
            return
        const place = reached.mapToItem(view.contentItem, 0, 0)
        view.contentX = scrolled(view.contentX, place.x, reached.width, view.width, view.contentWidth)
        view.contentY = view.originY + scrolled(view.contentY - view.originY, place.y - view.originY,
                                                reached.height, view.height, view.contentHeight)
    }
}
