#include "answers/live_answer_parser.h"

namespace vebo {

namespace {

using Kind = LiveAnswerParser::Event::Kind;

struct Tag {
    QStringView text;
    Kind kind;
};
constexpr Tag tags[] = {{u"ARGOMENTO:", Kind::topic},
                        {u"TOPIC:", Kind::topic},
                        {u"DOMANDA:", Kind::question},
                        {u"QUESTION:", Kind::question},
                        {u"SKIP", Kind::skip}};

const Tag *tagOf(const QString &line) {
    const Tag *const found = std::ranges::find_if(
        tags, [&](const Tag &tag) { return line.startsWith(tag.text, Qt::CaseInsensitive); });
    return found == std::end(tags) ? nullptr : found;
}

bool mayGetTag(const QString &line) {
    return std::ranges::any_of(
        tags, [&](const Tag &tag) { return tag.text.startsWith(line, Qt::CaseInsensitive); });
}

} // namespace

QList<LiveAnswerParser::Event> LiveAnswerParser::feed(const QString &piece) {
    if (state_ == State::skipped || piece.isEmpty())
        return {};
    if (state_ == State::inAnswer)
        return {{Kind::answer, piece}};
    buffer_ += piece;
    return drain();
}

QList<LiveAnswerParser::Event> LiveAnswerParser::finish() {
    hasEnded_ = true;
    return drain();
}

QList<LiveAnswerParser::Event> LiveAnswerParser::drain() {
    QList<Event> events;
    while (state_ == State::inHeaders) {
        while (!buffer_.isEmpty() && buffer_.front().isSpace())
            buffer_.remove(0, 1);
        const QString line = buffer_.section('\n', 0, 0).remove('*').trimmed();
        const Tag *const tag = tagOf(line);
        const bool isWhole = hasEnded_ || buffer_.contains('\n');
        if (buffer_.isEmpty() || (!isWhole && (tag || mayGetTag(line))))
            break;

        if (!tag) {
            state_ = State::inAnswer;
            events.append({Kind::answer, std::exchange(buffer_, {})});
        } else if (tag->kind == Kind::skip) {
            state_ = State::skipped;
            events.append({Kind::skip});
        } else {
            if (const QString value = line.sliced(tag->text.size()).trimmed(); !value.isEmpty())
                events.append({tag->kind, value});
            buffer_ = buffer_.section('\n', 1);
        }
    }
    return events;
}

} // namespace vebo
