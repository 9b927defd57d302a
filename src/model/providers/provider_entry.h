#pragma once

#include <QMap>
#include <QStringList>

#include "base/text.h"
#include "model/providers/lane.h"

namespace vebo {

/// How hard it is to get access to a provider.
enum class SetupEase {
    keyless, ///< works as it is
    login,   ///< sign in with an account that one has, and make a key
    account, ///< a new account, several values to copy, or more steps
    phone,   ///< a telephone number to verify
};

/// How a key is tried out.
struct KeyCheck {
    enum class Kind {
        models, ///< only a good key gets the list of models
        path,   ///< only a good key gets `path`
        chat,   ///< anybody gets the list of models: ask one of them something
    };

    Kind kind = Kind::models;
    QString path;
};

/// What a provider gives away in a day, as far as it is known.
struct QuotaHint {
    std::optional<int> tokensPerModelPerDay;
    std::optional<int> requestsPerDay;
    std::optional<int> tokensPerDay;
};

/// The models of a provider for one lane.
struct LaneModels {
    QStringList patterns; ///< the best first; "*" stands for any text
    QString fallback;     ///< when the provider's list has none of them
};

/// Something more to do for an online provider once its key works.
struct AccountStep {
    Text title;
    QString url;
    QString symbol;
    /// What the screen guide is asked to show, in the user's own words.
    std::optional<Text> guide;

    bool operator==(const AccountStep &) const = default;
};

/// An online provider of language models.
struct ProviderEntry {
    QString id; ///< its one name in settings, files, the key store and the code
    QString name;
    QString baseURL;              ///< "{account}" stands for the user's account
    QString signupURL;            ///< where the user makes a key
    Text steps;                   ///< what to do there
    QMap<Lane, LaneModels> lanes; ///< those that it serves
    Text limits;
    Text notice; ///< who may see the requests
    int order = 0;
    /// The key is an account and a token, stored with a colon between them.
    bool needsAccount = false;
    SetupEase setup = SetupEase::login;
    /// It, or whoever runs its models, may keep the requests: nothing private goes there.
    bool mayLogRequests = true;
    std::optional<QString> keyPattern; ///< a regular expression for the whole key
    int dailyTokens = 0;
    QuotaHint quota;
    KeyCheck keyCheck;
    QString keyHint; ///< what a key looks like
    QList<AccountStep> accountSteps;
};

} // namespace vebo
