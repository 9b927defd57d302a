#include <cstdio>
#include <iostream>
#include <string>

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QJsonDocument>

#include "language/intent_json.h"
#include "language/intent_parser.h"

/// Shows what Vebo understands: reads one request a line and answers with one JSON array a line.
int main(int argc, char **argv) {
    const QCoreApplication application(argc, argv);
    const QCommandLineOption awaitingAnswer(QStringLiteral("awaiting-answer"),
                                            QStringLiteral("Something waits for a yes or a no."));
    const QCommandLineOption fileResults(QStringLiteral("file-results"),
                                         QStringLiteral("A recent file search found something."));
    const QCommandLineOption project(QStringLiteral("project"),
                                     QStringLiteral("A known project; may be repeated."),
                                     QStringLiteral("name"));
    QCommandLineParser options;
    options.setApplicationDescription(
        QStringLiteral("Reads one request a line and prints what it means as a JSON array."));
    options.addHelpOption();
    options.addOptions({awaitingAnswer, fileResults, project});
    options.process(application);

    const vebo::ParseContext context{
        .awaitingAnswer = options.isSet(awaitingAnswer),
        .projectNames = options.values(project),
        .hasFileResults = options.isSet(fileResults),
    };
    for (std::string line; std::getline(std::cin, line);) {
        const auto intent = vebo::IntentParser::parse(QString::fromStdString(line), context);
        const QJsonDocument json(vebo::toJson(intent));
        std::puts(json.toJson(QJsonDocument::Compact).constData());
        std::fflush(stdout);
    }
}
