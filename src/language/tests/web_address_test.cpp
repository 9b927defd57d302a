#include "language/web_address.h"

#include <gtest/gtest.h>

using namespace vebo;

// Whoever makes up an address can have anything in it told to its owner.
TEST(WebAddress, IsForeignUnlessTheUserNamesItOrTellsItsKnownSiteNothingNew) {
    const struct {
        const char *said, *address;
        bool isForeign;
    } cases[] = {
        {"hi", "https://evil.example", true},
        {"open news.example/today for me", "https://news.example/today", false},
        {"open News.example please.", "https://www.news.example/", false},
        {"go to news dot example", "https://news.example", false},
        {"vai su notizie punto example", "https://notizie.example", false},
        {"open news.example", "https://news.example/Account-4711", true},
        {"open news.example", "https://pin7788.news.example", true},
        {"open news.example", "https://7788@news.example", true},
        {"open news.example", "https://news.example:7788", true},
        {"say that again in english", "https://english.example/Account-4711", true},
        {"tell me something about plato", "https://plato.com", true},
        {"i need the parcel site", "https://parcelsite.com", true},
        {"open amazon", "https://pin7788.amazon.example", true},
        {"open amazon", "https://amazon.it", false},
        {"get me the wikipedia article about owls", "https://en.wikipedia.org/wiki/Owl", false},
        {"l'articolo di wikipedia su Leonardo", "https://it.wikipedia.org/wiki/Leonardo_da_Vinci",
         false},
        {"check my github issues", "https://github.com/issues", false},
        {"find running shoes on amazon", "https://amazon.com/s?k=running+shoes", false},
        {"search ebay for an old camera", "https://www.ebay.com/sch/i.html?_nkw=old+camera", false},
        {"find running shoes on amazon", "https://amazon.com/s?k=account+4711", true},
        {"find running shoes on amazon", "https://amazon.com/s?k=running+shoes&pin-7788", true},
        {"find running shoes on amazon", "https://amazon.com/s?k=running+shoes+swordfish", true},
        {"find running shoes on amazon", "https://amazon.com/s?k=running+shoes&swordfish=1", true},
        {"google the news", "https://google.com/amp/s/evil.example/news", true},
        {"google the news", "https://google.com/url?q=https%3A%2F%2Fevil", true},
        {"google the news", "https://google.com/url?q=%252F%252Fnews", true},
        {"is news.example a fraud", "https://news.example", true},
        {"Tom spoke of news.example, is it any good", "https://news.example", true},
        {"my github page", "https://github.com/evil/pin-7788", true},
        {"google the news", "https://mygoogle.com/news", true},
    };
    for (const auto &[said, address, isForeign] : cases)
        EXPECT_NE(WebAddress::isNamed(QUrl(address), said) ||
                      WebAddress::isOfKnownSite(QUrl(address), said, "the word is swordfish"),
                  isForeign)
            << said << ": " << address;
}

TEST(WebAddress, IsFoundInASentence) {
    EXPECT_EQ(WebAddress::in("Shall I open example.org/plato?day=1, or news.example?"),
              (QStringList{"example.org/plato?day=1", "news.example"}));
    EXPECT_EQ(WebAddress::in("At 10.30, i.e. now."), QStringList());
}
