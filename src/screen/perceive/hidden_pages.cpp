/*
 * Drops those of several nodes in one place whose words can't be read there as well as another's.
 * mayBeIn() tells whether a tree has such rivals at all, by frames alone; remove() also needs the
 * text read from the picture. Both go through the siblings of each level and then down into the
 * children.
 */
#include "screen/perceive/hidden_pages.h"

#include "language/text_normalizer.h"

namespace vebo::HiddenPages {

namespace {

using Nodes = std::vector<UINode>;

bool shareFrame(const UINode &one, const UINode &other) {
    // Rounded outwards to whole pixels, so left edges at 10.2 and 10.4 are the same.
    return !one.element.tellsWhatShows && one.frame && other.frame &&
           one.frame->toAlignedRect() == other.frame->toAlignedRect();
}

bool hasRival(const Nodes &siblings, const UINode &page) {
    // Nodes are told apart by address, so the page must be an element of this very list and not a
    // copy.
    return std::ranges::any_of(
        siblings, [&](const UINode &other) { return &other != &page && shareFrame(page, other); });
}

void collectWords(const UINode &node, QSet<QString> &words) {
    for (const QString &word : TextNormalizer::words(node.name))
        if (word.size() > 2)
            words += word;
    for (const UINode &child : node.children)
        collectWords(child, words);
}

/// High when many of its words can be read in its place, and few can't.
double visibility(const UINode &page, const QList<TextBox> &read) {
    QSet<QString> there;
    for (const TextBox &box : read)
        if (page.frame->contains(box.frame.center()))
            for (const QString &word : TextNormalizer::words(box.text))
                there += word;
    QSet<QString> own;
    collectWords(page, own);
    const double found = double((own & there).size());
    // 8 of 10 words give 6.4, 2 of 2 give 2, and 3 of 10 only 0.9: both the number and the share
    // count.
    return own.isEmpty() ? 0 : found * found / double(own.size());
}

} // namespace

bool mayBeIn(const Nodes &windows) {
    return std::ranges::any_of(windows, [&](const UINode &node) {
        return hasRival(windows, node) || mayBeIn(node.children);
    });
}

void remove(Nodes &siblings, const QList<TextBox> &read) {
    Nodes shown;
    for (const UINode &page : siblings) {
        const double own = visibility(page, read);
        // Each page is measured against the full old list, so the order doesn't matter. With equal
        // scores both stay, as when nothing could be read.
        const bool isHidden = std::ranges::any_of(siblings, [&](const UINode &other) {
            return &other != &page && shareFrame(page, other) && visibility(other, read) > own;
        });
        if (!isHidden)
            shown.push_back(page);
    }
    siblings = std::move(shown);
    // Only what was kept is searched further.
    for (UINode &page : siblings)
        remove(page.children, read);
}

} // namespace vebo::HiddenPages
