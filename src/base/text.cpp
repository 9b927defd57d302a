/*
 * Holds one language for the whole process and words texts by it. A change affects later calls;
 * strings already made keep their language.
 */
#include "base/text.h"

#include <atomic>

namespace vebo {

namespace {

// Atomic, because it may be set while another thread reads it.
std::atomic<Language> current = Language::english; // workers word their errors too

} // namespace

QLocale localeOf(Language language) {
    return language == Language::italian ? QLocale(QLocale::Italian, QLocale::Italy)
                                         : QLocale(QLocale::English, QLocale::UnitedStates);
}

Language userLanguage() {
    return current;
}

void setUserLanguage(Language language) {
    current = language;
}

QString localized(const Text &text) {
    return text.in(userLanguage());
}

QString localized(const char *italian, const char *english) {
    return localized(Text{italian, english});
}

} // namespace vebo
