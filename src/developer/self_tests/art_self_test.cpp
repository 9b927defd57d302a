/*
 * Has a subject drawn and saves the result as SVG, PNG and Excalidraw JSON. With
 * VEBO_ARTTEST_FEEDBACK the first drawing's SVG goes back into a second prompt, and what comes of
 * that is saved beside the first.
 */
#include "developer/self_tests/self_tests.h"

#include <QDir>

#include "assistant/assistant.h"
#include "base/log.h"
#include "base/vebo_files.h"
#include "screen/draw/art_paste.h"
#include "screen/draw/art_prompt.h"
#include "screen/draw/art_studio.h"
#include "screen/draw/excalidraw_clipboard.h"

namespace vebo::SelfTests {

static void write(const ArtWork &work, const QString &path, const QDateTime &now) {
    // `path` has no ending yet, so "art-1" becomes art-1.svg, art-1.png and art-1.excalidraw.json.
    // One time serves both formats that take it.
    for (const auto &[ending, bytes] :
         {std::pair<QString, QByteArray>{".svg", work.svg.toUtf8()},
          {".png",
           ArtPaste::content(work, ArtPaste::Target::image, now, {.ratio = 2})["image/png"]},
          {".excalidraw.json", ExcalidrawClipboard::json(work.art, ArtWork::side, now)}})
        (void)VeboFiles::write(bytes, path + ending); // which logs a failure itself
}

Task<> art(Assistant &assistant, QString subject, QString folder) {
    Clock &clock = assistant.services().clock;
    const auto first = co_await ArtStudio::work(clock, subject, ArtPrompt::draw(subject));
    if (!first) {
        qCCritical(assistantLog, "art test: no drawing");
        co_return;
    }
    QDir().mkpath(folder);
    write(*first, folder + "/art-1", clock.now());
    if (qEnvironmentVariableIsSet("VEBO_ARTTEST_FEEDBACK")) {
        const QString prompt =
            ArtPrompt::refine(first->svg, subject, qEnvironmentVariable("VEBO_ARTTEST_FEEDBACK"));
        // If the second drawing fails, art-1 stays and the test still logs that it is done.
        if (const auto second = co_await ArtStudio::work(clock, subject, prompt))
            write(*second, folder + "/art-2", clock.now());
    }
    qCInfo(assistantLog, "art test: done");
}

} // namespace vebo::SelfTests
