#pragma once

#include <functional>
#include <optional>

#include <QJsonArray>
#include <QJsonObject>

namespace vebo {

/// JSON as language models write it: with other quotes or none, a comma too many, `True`, and
/// without the last brackets. It never fails; what breaks off within a word isn't whole.
class LooseJson {
public:
    LooseJson(QStringView text, qsizetype start)
        : text_(text)
        , at_(start) {}

    QJsonValue value();
    /// The rest of an object after its first bracket, as in `a: 1, b=2)`. A value without a name
    /// gets its place, "1" for the first.
    QJsonObject members(QChar end);

    qsizetype end() const { return at_; } ///< after what was read
    bool isWhole() const { return isWhole_; }

private:
    bool isOver() const { return at_ >= text_.size(); }
    bool isAt(QStringView characters) const { return !isOver() && characters.contains(text_[at_]); }
    void skipSpace(QStringView also = {});
    /// Past the bracket that ends a list; one that ends a list around it ends this one, too.
    bool ends(QChar bracket);
    QString key();
    QString quoted();
    QJsonValue bare();
    bool endsText(qsizetype quote) const;

    QStringView text_;
    qsizetype at_;
    int depth_ = 0;
    bool isWhole_ = true;
};

/// A JSON object in the middle of what a language model wrote.
struct JsonInText {
    QJsonObject object;
    qsizetype start = 0; ///< with the brackets of a list that holds nothing else
    qsizetype length = 0;
};

/// The JSON objects of the text, in their order. One inside another doesn't count.
QList<JsonInText> jsonObjects(const QString &text);
/// The last of them that passes the test.
std::optional<JsonInText> lastJsonObject(const QString &text,
                                         const std::function<bool(const QJsonObject &)> &test);

} // namespace vebo
