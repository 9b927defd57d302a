#pragma once

#include <QHash>
#include <QSet>
#include <QString>

#include <algorithm>
#include <span>

/// Tables of normalized words, written down as plain text that a reader can scan and extend:
/// "due two" holds two words. The built tables point into that text and copy nothing.
namespace vebo {

using WordSet = QSet<QStringView>;

template <typename Value>
struct WordRow {
    Value value;
    QStringView words;
};

/// For checking a table when it is compiled: a forgotten space would join two words.
constexpr int wordCount(QStringView words) {
    int count = 0;
    for (qsizetype i = 0; i < words.size(); ++i)
        count += words[i] != u' ' && (i == 0 || words[i - 1] == u' ');
    return count;
}

template <typename Value>
constexpr int wordCount(std::span<const WordRow<Value>> rows) {
    int count = 0;
    for (const WordRow<Value> &row : rows)
        count += wordCount(row.words);
    return count;
}

inline WordSet wordSet(QStringView words) {
    WordSet set;
    for (const QStringView word : words.tokenize(u' ', Qt::SkipEmptyParts))
        set.insert(word);
    return set;
}

template <typename Value>
QHash<QStringView, Value> wordMap(std::span<const WordRow<Value>> rows) {
    QHash<QStringView, Value> map;
    for (const auto &[value, words] : rows)
        for (const QStringView word : words.tokenize(u' ', Qt::SkipEmptyParts))
            map.insert(word, value);
    return map;
}

} // namespace vebo
