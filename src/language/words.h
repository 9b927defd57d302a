#pragma once

#include <string>
#include <string_view>

#include <QString>

#include "language/utterance.h"
#include "language/vocabulary/phrase.h"

namespace vebo {

class Request;

/// Neighbouring words of a request, as the rules compare them with the vocabulary. Cheap to copy;
/// valid as long as its Request.
class Words {
public:
    int count() const { return end_ - begin_; }
    bool isEmpty() const { return begin_ >= end_; }
    explicit operator bool() const { return !isEmpty(); }

    /// In their normal form, with one space between them. A letter beyond a to z is "?": no phrase
    /// of the vocabulary has one.
    std::string_view text() const;
    std::string_view operator[](int index) const;

    /// Whether they are, as a whole, one of the phrases.
    bool isOneOf(V::Phrases phrases) const;
    /// How many words the longest phrase has with which they begin or end; 0 when none fits.
    int prefix(V::Phrases phrases) const;
    int suffix(V::Phrases phrases) const;
    /// What follows that phrase at the begin, or stands before it at the end: no words when none
    /// fits, or when there is nothing else.
    Words after(V::Phrases phrases) const;
    Words before(V::Phrases phrases) const;

    Words first(int count) const;
    Words from(int index) const;
    /// Without the leading words that are in the table.
    Words skip(V::Phrases words) const;
    /// Without such words at either end.
    Words trim(V::Phrases words) const;
    bool containsAnyOf(V::Phrases words) const;
    /// Whether one of the phrases stands anywhere in them.
    bool holds(V::Phrases phrases) const;
    /// What is wanted, without the courtesy around it. `besides` tells what else may stand first.
    Words wish(V::Phrases besides = {}) const;
    /// The place of the first word that is in the table, or count().
    int indexOf(V::Phrases words) const;
    /// What follows a part of these words.
    Words behind(const Words &part) const { return from(part.end_ - begin_); }

    /// The words as the user wrote or said them, with capitals, accents and trailing punctuation.
    QString written() const;
    /// The same without the signs of a sentence around them, for what is called so.
    QString name() const;
    /// As names are written
    bool isCapitalized() const;
    /// In their normal form, with all letters.
    QString normalized() const;
    QStringView word(int index) const;

    const Request &request() const { return *request_; }
    /// These words and all that follow them in the request.
    Words toEndOfRequest() const;

private:
    friend class Request;
    Words(const Request *request, int begin, int end);

    const Request *request_;
    int begin_;
    int end_;
};

/// The text of a request, cut into words once.
class Request {
public:
    explicit Request(const QString &text);
    Q_DISABLE_COPY_MOVE(Request)

    Words words() const;
    /// See Words::wish.
    Words wish(V::Phrases besides = {}) const { return words().wish(besides); }
    /// As written, without white space around it.
    QString text() const { return text_.trimmed(); }

private:
    friend class Words;
    size_t offset(int word) const;

    const QString text_;
    const Utterance utterance_;
    std::string normal_; ///< of all words, see Words::text
};

bool isOneOf(std::string_view word, V::Phrases words);
bool isOneOf(QStringView word, V::Phrases words);
int wordCount(V::Phrase phrase);
bool beginsWithDigit(std::string_view word);
/// Whether the text begins with the phrase and the phrase ends with one of its words.
bool beginsWithPhrase(std::string_view text, V::Phrase phrase);
/// Whether the phrase stands anywhere in the text, as whole words.
bool containsPhrase(std::string_view text, V::Phrase phrase);
/// The same for any of the phrases, in a text that TextNormalizer has made.
bool containsOneOf(const QString &text, V::Phrases phrases);

/// What the table says about exactly this phrase, or nothing.
template <typename Text, typename Value, size_t Size>
const Value *meaningOf(const Text &phrase, const V::Meaning<Value> (&table)[Size]) {
    for (const V::Meaning<Value> &entry : table)
        if (isOneOf(phrase, V::Phrases(&entry.phrase, 1)))
            return &entry.value;
    return nullptr;
}

} // namespace vebo
