/*
 * Finds which key press gives a character, and puts characters that the layout lacks on keys
 * without symbols. The map read at construction is the reference throughout: readState() works out
 * what its keys give under the present locks and group, stroke() looks there before it looks at
 * lent keys, and lendKeys() changes a fresh copy and writes that to the server. As lendKeys()
 * passes over whatever stroke() finds, readState() has to come first.
 */
#include "platform/linux/x11/typing_layout.h"

// Last, since they define everyday words as macros.
#include <X11/keysym.h>
#include <X11/XKBlib.h>
#include <X11/Xutil.h>

namespace vebo {

namespace {

constexpr unsigned parts = XkbKeyTypesMask | XkbKeySymsMask;

// Latin-1 characters are their own keysyms, others are marked as Unicode: U+20AC becomes
// 0x010020AC.
KeySym symbolOf(char32_t character) {
    constexpr KeySym unicode = 0x01000000;
    if (character == '\n')
        return XK_Return;
    if (character == '\t')
        return XK_Tab;
    return character < 0x100 ? character : unicode | character;
}

struct FreeMap {
    void operator()(XkbDescPtr map) const { XkbFreeKeyboard(map, 0, True); }
};
using Map = std::unique_ptr<XkbDescRec, FreeMap>;

} // namespace

struct TypingLayout::Server {
    std::unique_ptr<Display, decltype(&XCloseDisplay)> display{XOpenDisplay(nullptr),
                                                               XCloseDisplay};
    // Stays below the display, since read() needs that open already.
    Map original = read();

    Map read() const {
        return Map(display ? XkbGetMap(display.get(), parts, XkbUseCoreKbd) : nullptr);
    }
    /// Takes a single request, since the window manager reads the whole layout anew after each.
    void write(const Map &map) const {
        XkbSetMap(display.get(), parts, map.get());
        // Waits until the server has handled the change, so that later key presses meet the new
        // map.
        XSync(display.get(), False);
    }
};

TypingLayout::TypingLayout()
    : server_(std::make_unique<Server>()) {}

TypingLayout::~TypingLayout() {
    // Entries exist only after lendKeys() has found both maps, so neither the display nor the
    // original is null here.
    if (!lent_.isEmpty())
        server_->write(server_->original);
}

void TypingLayout::readState() {
    own_.clear();
    XkbDescPtr const map = server_->original.get();
    XkbStateRec state{};
    if (!map || XkbGetState(server_->display.get(), XkbUseCoreKbd, &state) != Success)
        return;
    // Without Shift first, and the lowest key code first, since the first key found for a symbol
    // keeps it.
    for (const bool withShift : {false, true})
        for (int key = map->min_key_code; key <= map->max_key_code; ++key) {
            // With Caps Lock on, a letter key gives "A" without Shift and "a" with it, and is
            // stored that way round.
            const unsigned held = state.locked_mods | (withShift ? ShiftMask : 0);
            unsigned consumed = 0;
            KeySym symbol = NoSymbol;
            XkbTranslateKeyCode(map, KeyCode(key), XkbBuildCoreState(held, state.group), &consumed,
                                &symbol);
            // A key whose type ignores Caps Lock still has to give a capital, so "é" becomes "É"
            // here.
            if (KeySym small = NoSymbol; held & ~consumed & LockMask)
                XConvertCase(symbol, &small, &symbol);
            if (symbol != NoSymbol && !own_.contains(symbol))
                own_[symbol] = {quint8(key), withShift};
        }
}

std::optional<TypingLayout::Stroke> TypingLayout::stroke(char32_t character) const {
    for (const auto *strokes : {&own_, &lent_})
        if (const auto found = strokes->constFind(symbolOf(character)); found != strokes->cend())
            return *found;
    return std::nullopt;
}

void TypingLayout::lendKeys(std::span<const char32_t> text) {
    XkbDescPtr const original = server_->original.get();
    const Map map = server_->read();
    if (!original || !map)
        return;
    lent_.clear();
    int key = original->min_key_code; // some toolkits take the first for none at all
    for (const char32_t character : text) {
        if (stroke(character))
            continue;
        // Free means free in the original map, so keys lent by an earlier call are taken again.
        do
            ++key;
        while (key <= original->max_key_code && XkbKeyNumGroups(original, key) > 0);
        int type = XkbAlphabeticIndex; // with the same on both levels, Caps Lock changes nothing
        // Once the keys run out, the remaining characters get no stroke, but those already lent
        // are still written.
        if (key > original->max_key_code ||
            XkbChangeTypesOfKey(map.get(), key, 1, XkbGroup1Mask, &type, nullptr) != Success)
            break;
        std::fill_n(XkbKeySymsPtr(map, key), XkbKeyNumSyms(map, key), symbolOf(character));
        lent_[symbolOf(character)] = {quint8(key)};
    }
    server_->write(map);
}

} // namespace vebo
