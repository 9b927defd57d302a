#include "brains/online/model_pick.h"

#include <QRegularExpression>

namespace vebo {

namespace {

QStringView withoutPrefix(QStringView id) {
    constexpr QLatin1StringView prefix("models/");
    return id.startsWith(prefix) ? id.sliced(prefix.size()) : id;
}

/// Some models in the lists answer no questions.
bool isForChat(QStringView name) {
    static const QRegularExpression others("embed|image|tts|audio|live|guard|moderation|whisper",
                                           QRegularExpression::CaseInsensitiveOption);
    return !others.match(name).hasMatch();
}

/// Orders the models of one family: finished before preview, newer before older, shorter names
/// before longer ones.
struct Rank {
    bool isPreview;
    QList<qlonglong> version; ///< all numbers of the name
    qsizetype length;

    explicit Rank(QStringView name)
        : isPreview(name.contains(u"preview", Qt::CaseInsensitive) ||
                    name.contains(u"exp", Qt::CaseInsensitive) ||
                    name.contains(u"beta", Qt::CaseInsensitive))
        , length(name.size()) {
        for (qsizetype start = 0; start < name.size(); ++start) {
            qsizetype end = start;
            while (end < name.size() && name[end].isDigit())
                ++end;
            bool fits = false;
            const qlonglong number = name.sliced(start, end - start).toLongLong(&fits);
            if (fits)
                version.append(number);
            start = end;
        }
    }

    bool isBetterThan(const Rank &other) const {
        return std::tie(isPreview, other.version, length) <
               std::tie(other.isPreview, version, other.length);
    }
};

/// The best model that matches the pattern and isn't among `taken`, or an empty text.
QString best(const QString &pattern, const QStringList &available, const QStringList &taken) {
    QStringView found;
    std::optional<Rank> foundRank;
    for (const QString &id : available) {
        const QStringView name = withoutPrefix(id);
        if (!ModelPick::matches(name, pattern) || !isForChat(name) || taken.contains(name))
            continue;
        const Rank rank(name);
        if (foundRank && !rank.isBetterThan(*foundRank))
            continue;
        found = name;
        foundRank = rank;
    }
    return found.toString();
}

} // namespace

bool ModelPick::matches(QStringView name, QStringView pattern) {
    qsizetype star = pattern.indexOf(u'*');
    if (star < 0)
        return name == pattern;
    // The two ends tell most names apart, faster than a search.
    if (!name.startsWith(pattern.first(star)) ||
        !name.endsWith(pattern.sliced(pattern.lastIndexOf(u'*') + 1)))
        return false;
    QStringView rest = name.sliced(star);
    while (true) {
        pattern = pattern.sliced(star + 1);
        star = pattern.indexOf(u'*');
        if (star < 0)
            return rest.endsWith(pattern);
        const qsizetype found = rest.indexOf(pattern.first(star));
        if (found < 0)
            return false;
        rest = rest.sliced(found + star);
    }
}

QString ModelPick::choose(const QStringList &patterns, const QStringList &available) {
    for (const QString &pattern : patterns)
        if (const QString found = best(pattern, available, {}); !found.isEmpty())
            return found;
    return {};
}

QStringList ProviderCatalog::models(Lane lane, const ProviderEntry &entry,
                                    const QStringList &available, qsizetype limit) {
    const auto served = entry.lanes.find(lane);
    if (served == entry.lanes.end())
        return {};
    QStringList models;
    for (const QString &pattern : served->patterns) {
        if (models.size() >= limit)
            break;
        if (const QString found = best(pattern, available, models); !found.isEmpty())
            models.append(found);
    }
    return models.isEmpty() ? QStringList(served->fallback) : models;
}

QStringList ProviderCatalog::probeModels(const ProviderEntry &entry, const QStringList &available,
                                         qsizetype limit) {
    QStringList probes =
        models(Lane::quick, entry, available, limit) + models(Lane::think, entry, available, limit);
    probes.removeDuplicates();
    return probes.first(std::min(limit, probes.size()));
}

} // namespace vebo
