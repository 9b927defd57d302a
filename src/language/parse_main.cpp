#include <cstdio>
#include <iostream>
#include <string>

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QJsonDocument>

#include "language/intent_json.h"
#include "language/intent_parser.h"
#include "language/text_normalizer.h"

/// Shows what Vebo understands: reads one request a line and answers with one JSON array a line.
int main(int argc, char **argv) {
    const QCoreApplication application(argc, argv);
    const auto option = [](const char *name, const char *description, const char *value = "") {
        return QCommandLineOption(name, description, value);
    };
    const auto awaitingAnswer = option("awaiting-answer", "Something waits for a yes or a no.");
    const auto fileResults = option("file-results", "A recent file search found something.");
    const auto project = option("project", "A known project; may be repeated.", "name");
    const auto music =
        option("music", "A song, an artist or an album of the library; may be repeated.", "name");
    const auto program = option("program", "An installed program; may be repeated.", "name");
    const auto pattern =
        option("pattern", "Name the pattern that fitted, behind a tab, where one did.");
    QCommandLineParser options;
    options.setApplicationDescription(
        "Reads one request a line and prints what it means as a JSON array.");
    options.addHelpOption();
    options.addOptions({awaitingAnswer, fileResults, project, music, program, pattern});
    options.process(application);

    /// Nothing is known of names of which none is given.
    const auto isOneOf = [&](const QCommandLineOption &given) {
        QStringList names;
        for (const QString &name : options.values(given))
            names += vebo::TextNormalizer::normalize(name);
        return names.isEmpty() ? std::function<bool(const QString &)>()
                               : [names](const QString &name) { return names.contains(name); };
    };
    std::string_view fitting;
    const vebo::ParseContext context{
        .awaitingAnswer = options.isSet(awaitingAnswer),
        .projectNames = options.values(project),
        .hasFileResults = options.isSet(fileResults),
        .isProgram = isOneOf(program),
        .isMusic = isOneOf(music),
        .fitting = options.isSet(pattern) ? &fitting : nullptr,
    };
    for (std::string line; std::getline(std::cin, line);) {
        fitting = {};
        const auto intent = vebo::IntentParser::parse(QString::fromStdString(line), context);
        const QJsonDocument json(vebo::toShortJson(intent));
        std::cout << json.toJson(QJsonDocument::Compact).toStdString();
        if (!fitting.empty())
            std::cout << '\t' << fitting;
        std::cout << std::endl;
    }
}
