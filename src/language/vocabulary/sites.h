#pragma once

#include "language/vocabulary/phrase.h"

namespace vebo::V {

// clang-format off

/// Sites that everybody knows. Their owners want no harm, and pages of others on them have
/// addresses that nobody says.
inline constexpr Phrase knownSites[] = {
    "3bmeteo.com", "airbnb.com", "airbnb.it", "amazon.co.uk", "amazon.com", "amazon.it", "ansa.it",
    "archive.org", "arxiv.org", "bbc.co.uk", "bbc.com", "bing.com", "booking.com", "cnn.com", "corriere.it",
    "debian.org", "dropbox.com", "duckduckgo.com", "ebay.co.uk", "ebay.com", "ebay.it", "etsy.com",
    "facebook.com", "gazzetta.it", "github.com", "gitlab.com", "gmail.com", "google.co.uk", "google.com",
    "google.it", "ikea.com", "ilmeteo.it", "ilpost.it", "ilsole24ore.com", "imdb.com", "immobiliare.it",
    "inps.it", "instagram.com", "italotreno.it", "kernel.org", "linkedin.com", "mozilla.org", "netflix.com",
    "nytimes.com", "openstreetmap.org", "outlook.com", "paypal.com", "pinterest.com", "poste.it",
    "primevideo.com", "pypi.org", "python.org", "raiplay.it", "reddit.com", "repubblica.it", "reuters.com",
    "skyscanner.net", "soundcloud.com", "spotify.com", "stackoverflow.com", "subito.it", "theguardian.com",
    "treccani.it", "trenitalia.com", "tripadvisor.com", "tripadvisor.it", "twitch.tv", "vimeo.com",
    "weather.com", "whatsapp.com", "wikipedia.org", "wiktionary.org", "x.com", "yahoo.com", "youtube.com",
};
// clang-format on

// clang-format on

} // namespace vebo::V
