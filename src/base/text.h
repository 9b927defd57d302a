#pragma once

#include <functional>
#include <string_view>

#include <QLocale>
#include <QStringList>

namespace vebo {

enum class Language { italian, english };

/// A text in both of Vebo's languages. It points at string literals and doesn't copy them.
struct Text {
    const char *italian = "";
    const char *english = "";

    QString in(Language language) const {
        return QString::fromUtf8(language == Language::italian ? italian : english);
    }
    bool isEmpty() const { return !*english; }

    bool operator==(const Text &other) const {
        return std::string_view(italian) == other.italian &&
               std::string_view(english) == other.english;
    }
};

/// How numbers and dates are written in the language.
QLocale localeOf(Language language);

/// The language in which Vebo writes and speaks. The user's `Settings` keep it up to date.
Language userLanguage();
void setUserLanguage(Language language);

/// The text in the user's language.
QString localized(const Text &text);
QString localized(const char *italian, const char *english);

/// A text of each, in their order: `textsOf(tracks, &Track::name)`
QStringList textsOf(const auto &all, auto text) {
    QStringList texts;
    for (const auto &one : all)
        texts += std::invoke(text, one);
    return texts;
}

} // namespace vebo
