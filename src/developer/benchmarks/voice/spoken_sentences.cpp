#include "developer/benchmarks/voice/spoken_sentences.h"

#include <numeric>

#include <QProcess>
#include <QRegularExpression>

namespace vebo {

namespace {

QByteArray outputOf(const QString &program, const QStringList &arguments) {
    QProcess process;
    process.start(program, arguments);
    process.waitForFinished();
    return process.readAllStandardOutput();
}

AudioBuffer recording(const QString &name) {
    const QString path = "/usr/share/asterisk/sounds/en_US_f_Allison/" + name + ".g722";
    const QByteArray bytes = outputOf("ffmpeg", {"-i", path, "-f", "f32le", "-"});
    const auto *const samples = reinterpret_cast<const float *>(bytes.constData());
    return {samples, samples + size_t(bytes.size()) / sizeof(float)};
}

QList<SpokenSentence> readSentences() {
    const QString listing = QString::fromUtf8(
        outputOf("zcat", {"/usr/share/doc/asterisk-core-sounds-en/core-sounds-en.txt.gz"}));
    const QRegularExpression line(R"(^([\w-]+): ([A-Z][A-Za-z ,.'?]+[.?]) *$)",
                                  QRegularExpression::MultilineOption);
    QList<SpokenSentence> sentences;
    for (const QRegularExpressionMatch &match : line.globalMatch(listing)) {
        const QString text = match.captured(2);
        const qsizetype length = wordsOf(text).size();
        if (sentences.size() == 60 || length < 5 || length > 20 || text.contains("..."))
            continue;
        if (const AudioBuffer sound = recording(match.captured(1)); !sound.isEmpty())
            sentences.append({text, sound});
    }
    return sentences;
}

} // namespace

const QList<SpokenSentence> &sentencesOfAPerson() {
    static const QList<SpokenSentence> sentences = readSentences();
    return sentences;
}

QStringList wordsOf(const QString &text) {
    static const QRegularExpression between("[^a-z']+");
    return text.toLower().split(between, Qt::SkipEmptyParts);
}

qsizetype wrongWords(const QString &heard, const QString &said) {
    const QStringList right = wordsOf(said);
    QList<qsizetype> costs(right.size() + 1);
    std::iota(costs.begin(), costs.end(), 0);
    for (const QString &word : wordsOf(heard)) {
        qsizetype diagonal = costs[0]++;
        for (qsizetype i = 1; i < costs.size(); ++i) {
            const qsizetype cost =
                std::min({costs[i] + 1, costs[i - 1] + 1, diagonal + (word != right[i - 1])});
            diagonal = std::exchange(costs[i], cost);
        }
    }
    return costs.last();
}

} // namespace vebo
