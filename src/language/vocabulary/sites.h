#pragma once

#include "language/vocabulary/phrase.h"

namespace vebo::V {

// clang-format off

/// Sites that everybody knows. Their owners want no harm, and pages of others on them have
/// addresses that nobody says.
inline constexpr Phrase knownSites[] = {
    // Looking things up
    "archive.org", "bing.com", "duckduckgo.com", "google.co.uk", "google.com", "google.it", "imdb.com",
    "openstreetmap.org", "treccani.it", "wikipedia.org", "wiktionary.org", "yahoo.com",
    // News and weather
    "3bmeteo.com", "ansa.it", "bbc.co.uk", "bbc.com", "cnn.com", "corriere.it", "gazzetta.it",
    "ilmeteo.it", "ilpost.it", "ilsole24ore.com", "nytimes.com", "repubblica.it", "reuters.com",
    "theguardian.com", "weather.com",
    // Films, music and games
    "netflix.com", "primevideo.com", "raiplay.it", "soundcloud.com", "spotify.com", "twitch.tv",
    "vimeo.com", "youtube.com",
    // Shops and journeys
    "airbnb.com", "airbnb.it", "amazon.co.uk", "amazon.com", "amazon.it", "booking.com", "ebay.co.uk",
    "ebay.com", "ebay.it", "etsy.com", "ikea.com", "immobiliare.it", "italotreno.it", "paypal.com",
    "skyscanner.net", "subito.it", "trenitalia.com", "tripadvisor.com", "tripadvisor.it",
    // People and work
    "dropbox.com", "facebook.com", "github.com", "gitlab.com", "gmail.com", "inps.it", "instagram.com",
    "linkedin.com", "outlook.com", "pinterest.com", "poste.it", "reddit.com", "stackoverflow.com",
    "whatsapp.com", "x.com",
    // Documentation
    "arxiv.org", "debian.org", "kernel.org", "mozilla.org", "pypi.org", "python.org",
};
// clang-format on

// clang-format on

} // namespace vebo::V
