/*
 * Lists the visible children of the root window, each with the program's window in it, its place
 * and its shape. The server names children from the bottom upwards, and windowStack() keeps that
 * order. clients() climbs from each program's window to its outermost frame, so that a frame can
 * be traced back to its program.
 */
#include "platform/linux/x11/window_stack.h"

#include <span>

#include <QHash>
#include <xcb/shape.h>

namespace vebo::X11 {

/// The programs' windows by the frames that the window manager has put round them.
static QHash<xcb_window_t, xcb_window_t> clients() {
    QHash<xcb_window_t, xcb_window_t> all;
    for (const xcb_window_t client : numbers(root(), "_NET_CLIENT_LIST"))
        for (xcb_window_t window = client;;) {
            const auto tree = reply(xcb_query_tree_reply, xcb_query_tree(connection(), window));
            // The climb ends at the child of the root, or at the window reached when the server no
            // longer answers for it.
            if (!tree || tree->parent == tree->root) {
                all[window] = client;
                break;
            }
            window = tree->parent;
        }
    return all;
}

/// Some window managers keep minimized windows, and those of other workspaces, mapped.
static bool isPutAway(xcb_window_t client) {
    constexpr quint32 iconic = 3;
    // Windows without the property, such as menus, give 0 and count as shown.
    return numbers(client, "WM_STATE").value(0) == iconic;
}

// Falls back to the whole rectangle when there is no answer. An answer without rectangles is
// different: it gives an empty region, as for a window that lets all clicks through.
static QRegion shapeOf(xcb_window_t window, const QRect &place, xcb_shape_kind_t kind) {
    const auto shape = has(&xcb_shape_id)
                           ? reply(xcb_shape_get_rectangles_reply,
                                   xcb_shape_get_rectangles(connection(), window, kind))
                           : nullptr;
    if (!shape)
        return place;
    QRegion region;
    for (const xcb_rectangle_t &part :
         std::span(xcb_shape_get_rectangles_rectangles(shape.get()), shape->rectangles_len))
        region += QRect(part.x, part.y, part.width, part.height);
    // The rectangles count from the window's own corner, hence the shift to the screen.
    return region.translated(place.topLeft()) & place;
}

QRegion inputArea(const Layer &layer) {
    return shapeOf(layer.window, layer.place, XCB_SHAPE_SK_INPUT) & layer.shape;
}

QList<Layer> windowStack() {
    xcb_connection_t *const x = connection();
    const auto tree = x ? reply(xcb_query_tree_reply, xcb_query_tree(x, root())) : nullptr;
    if (!tree)
        return {};
    // Most of them are hidden helpers, so these questions go out together.
    QList<std::pair<xcb_window_t, xcb_get_window_attributes_cookie_t>> asked;
    for (const xcb_window_t window :
         std::span(xcb_query_tree_children(tree.get()), tree->children_len))
        asked.emplace_back(window, xcb_get_window_attributes(x, window));

    const auto framed = clients();
    QList<Layer> layers;
    for (const auto &[window, cookie] : asked) {
        // Each answer is fetched before anything is skipped, so that none is left waiting in the
        // connection.
        const auto state = reply(xcb_get_window_attributes_reply, cookie);
        if (!state || state->map_state != XCB_MAP_STATE_VIEWABLE ||
            state->_class != XCB_WINDOW_CLASS_INPUT_OUTPUT)
            continue;
        // Whatever isn't the outermost window of a listed program stands for itself.
        const xcb_window_t client = framed.value(window, window);
        const auto size = reply(xcb_get_geometry_reply, xcb_get_geometry(x, window));
        if (!size || isPutAway(client))
            continue;
        // The server gives the outer corner of the border: x = 10 with a border of 2 puts the
        // contents at 12.
        const QRect place(size->x + size->border_width, size->y + size->border_width, size->width,
                          size->height);
        // A depth of 32 leaves room for transparency, so such a window never counts as opaque,
        // whatever it shows.
        layers +=
            {window,           client,       place, shapeOf(window, place, XCB_SHAPE_SK_BOUNDING),
             size->depth < 32, isOwn(client)};
    }
    return layers;
}

} // namespace vebo::X11
