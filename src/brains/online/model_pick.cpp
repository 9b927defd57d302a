#include "brains/online/model_pick.h"

#include <QRegularExpression>
#include <QVarLengthArray>

namespace vebo {

namespace {

/// The standard's views compare short texts several times as fast as Qt's.
std::u16string_view view(QStringView text) {
    return {text.utf16(), size_t(text.size())};
}

QStringView withoutPrefix(QStringView id) {
    constexpr QStringView prefix = u"models/";
    return view(id).starts_with(view(prefix)) ? id.sliced(prefix.size()) : id;
}

/// Some models in the lists answer no questions.
bool isForChat(QStringView name) {
    static const QRegularExpression others("embed|image|tts|audio|live|guard|moderation|whisper",
                                           QRegularExpression::CaseInsensitiveOption);
    return !others.match(name).hasMatch();
}

/// A name with stars, taken apart once for the hundreds of names that it meets.
class Pattern {
public:
    explicit Pattern(QStringView pattern) {
        for (const QStringView piece : pattern.tokenize(u'*'))
            pieces_.append(view(piece));
    }

    bool matches(QStringView name) const {
        std::u16string_view rest = view(name);
        if (pieces_.size() == 1)
            return rest == pieces_.front();
        if (!rest.starts_with(pieces_.front()) || !rest.ends_with(pieces_.back()))
            return false;
        for (qsizetype index = 0; index < pieces_.size() - 1; ++index) {
            const size_t found = rest.find(pieces_[index]);
            if (found == rest.npos)
                return false;
            rest.remove_prefix(found + pieces_[index].size());
        }
        return rest.ends_with(pieces_.back());
    }

private:
    QVarLengthArray<std::u16string_view, 4> pieces_;
};

/// Orders the models of one family: finished before preview, newer before older, shorter names
/// before longer ones.
struct Rank {
    bool isPreview;
    QList<qlonglong> version; ///< all numbers of the name
    qsizetype length;

    explicit Rank(QStringView name)
        : length(name.size()) {
        static const QRegularExpression preview("preview|exp|beta",
                                                QRegularExpression::CaseInsensitiveOption);
        static const QRegularExpression number("[0-9]+");
        isPreview = preview.match(name).hasMatch();
        for (const QRegularExpressionMatch &found : number.globalMatch(name))
            version.append(found.capturedView().toLongLong());
    }

    bool isBetterThan(const Rank &other) const {
        return std::tie(isPreview, other.version, length) <
               std::tie(other.isPreview, version, other.length);
    }
};

/// The best model that matches the pattern and isn't among `taken`, or an empty text.
QString best(const QString &pattern, const QStringList &available, const QStringList &taken) {
    const Pattern wanted(pattern);
    QStringView found;
    std::optional<Rank> foundRank;
    for (const QString &id : available) {
        const QStringView name = withoutPrefix(id);
        if (!wanted.matches(name) || !isForChat(name) || taken.contains(name))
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
