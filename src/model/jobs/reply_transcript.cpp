/*
 * Turns the events of a run into rows of text, tools and notes. apply either changes the last row,
 * while isGrowing says that its text is unfinished, or appends a new one; the other methods only
 * read the rows.
 */
#include "model/jobs/reply_transcript.h"

#include <algorithm>

namespace vebo {

using Kind = ReplyTranscript::Item::Kind;

bool ReplyTranscript::apply(const AIEvent &event) {
    if (const auto *delta = std::get_if<ai::TextDelta>(&event)) {
        if (isGrowing)
            items.last().text += delta->text;
        else
            append(Kind::text, delta->text);
        // Has to come after append, which resets the flag. While it is set there is a last row, so
        // items.last() has something to return.
        isGrowing = true;
    } else if (const auto *whole = std::get_if<ai::StreamText>(&event)) {
        // Brings the text as a whole, so it replaces the row: "Hel" followed by "Hello" gives
        // "Hello", where a delta would give "HelHello".
        write(whole->text);
        isGrowing = true;
    } else if (const auto *text = std::get_if<ai::Text>(&event)) {
        write(text->text);
        isGrowing = false;
    } else if (const auto *tool = std::get_if<ai::Tool>(&event)) {
        append(Kind::tool, tool->detail, tool->name);
    } else if (const auto *note = std::get_if<ai::Note>(&event)) {
        append(Kind::note, note->text);
    } else {
        return false;
    }
    return true;
}

void ReplyTranscript::write(const QString &text) {
    if (isGrowing)
        items.last().text = text;
    else
        append(Kind::text, text);
}

void ReplyTranscript::append(Item::Kind kind, const QString &text, const QString &tool) {
    // Ids count from 1 and stay unique because no row is removed here.
    items.append({int(items.size()) + 1, kind, text, tool});
    isGrowing = false;
}

QString ReplyTranscript::plainText() const {
    QStringList texts;
    for (const Item &item : items)
        if (item.kind == Kind::text)
            texts.append(item.text);
    return texts.join("\n\n");
}

bool ReplyTranscript::hasText() const {
    return std::ranges::any_of(
        items, [](const Item &item) { return item.kind == Kind::text && !item.text.isEmpty(); });
}

bool ReplyTranscript::hasTool() const {
    return std::ranges::any_of(items, [](const Item &item) { return item.kind == Kind::tool; });
}

} // namespace vebo
