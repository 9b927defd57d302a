/*
 * Asks the codex program one question in a process of its own and reads the answer from a file.
 * The pictures and the answer lie in a private folder that lives as long as run() does, so it goes
 * only after the answer has been read. A missing program, a failed run and an empty answer all
 * look the same to the caller.
 */
#include "system/agent_programs/codex_exec.h"

#include <QLoggingCategory>

#include "base/content_of.h"
#include "system/agent_programs/private_folder.h"
#include "system/process/cli_environment.h"
#include "system/process/process_runner.h"

namespace vebo {

static Q_LOGGING_CATEGORY(codexLog, "vebo.codex", QtInfoMsg)

    /// The files of those pictures that could be written.
    QStringList saveImages(const QStringList &images, const QTemporaryDir &folder) {
    // Files are numbered by the place in the list: if the second of three can't be decoded,
    // image-0.jpg and image-2.jpg remain.
    QStringList paths;
    for (qsizetype i = 0; i < images.size(); ++i) {
        const auto jpeg = QByteArray::fromBase64Encoding(
            images[i].toLatin1(),
            QByteArray::Base64Encoding | QByteArray::AbortOnBase64DecodingErrors);
        // The file is closed at the end of each round, which writes out what is still buffered
        // before the program starts.
        QFile file(folder.filePath(QString("image-%1.jpg").arg(i)));
        if (jpeg && file.open(QFile::WriteOnly) && file.write(*jpeg) == (*jpeg).size())
            paths.append(file.fileName());
    }
    return paths;
}

Task<QString> CodexExec::run(CodexExec question) {
    const QString codex = co_await CLIEnvironment::find("codex");
    if (codex.isEmpty())
        co_return QString();
    const PrivateFolder folder;
    const QString answerFile = folder.filePath("answer.txt");
    // The folder is no git repository, which codex would otherwise refuse to work in.
    QStringList arguments{"exec",
                          "--skip-git-repo-check",
                          "--ephemeral",
                          "--sandbox",
                          "read-only",
                          "-m",
                          question.model,
                          "-c",
                          "model_reasoning_effort=" + question.effort,
                          "-c",
                          "project_doc_max_bytes=0",
                          "-o",
                          answerFile};
    for (const QString &image : saveImages(question.images, folder))
        arguments.append("--image=" + image);
    arguments += {"--", "-"}; // the prompt comes on the standard input

    const SystemClock clock;
    const milliseconds start = clock.uptime();
    const ProcessResult result = co_await ProcessRunner::run(
        codex, arguments, folder.path(), question.timeout, question.prompt.toUtf8());
    qCInfo(codexLog) << "codex exec" << question.model << "ended with status" << result.status
                     << "after" << (clock.uptime() - start).count() << "ms";
    // What a failed run has left in the file is not taken for an answer.
    co_return result.status == 0 ? QString::fromUtf8(contentOf(answerFile)) : QString();
}

} // namespace vebo
