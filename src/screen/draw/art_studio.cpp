/*
 * Runs Codex on a prompt and turns its answer into a drawing. `work` waits for the answer, has
 * `read` extract and check the SVG through `inThread`, and stores what passes before handing it
 * back. A failed save doesn't keep the drawing from being returned.
 */
#include "screen/draw/art_studio.h"

#include <QDir>

#include "base/characters.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "language/text_normalizer.h"
#include "screen/draw/svg_reader.h"
#include "system/agent_programs/codex_exec.h"
#include "system/process/cli_environment.h"

namespace vebo::ArtStudio {

namespace {

/// The file gets its name last, since that of a write that fails is logged.
void save(const ArtWork &work, const QDateTime &now) {
    const QString dated = folder() + '/' + VeboFiles::fromDate(now).replace(':', '-');
    const QString slug = firstCharacters(TextNormalizer::words(work.subject).join('-'), 40);
    // If only the renaming fails, the file remains under its date alone.
    if (QDir().mkpath(folder()) && VeboFiles::write(work.svg.toUtf8(), dated + ".svg"))
        std::rename(qPrintable(dated + ".svg"), qPrintable(dated + '-' + slug + ".svg"));
}

} // namespace

Task<bool> available() {
    co_return !(co_await CLIEnvironment::find("codex")).isEmpty();
}

QString folder() {
    return VeboFiles::path("Drawings");
}

Task<std::optional<ArtWork>> work(Clock &clock, QString subject, QString prompt) {
    const QString answer = co_await CodexExec::run(
        {.prompt = prompt, .model = "gpt-6-astra", .effort = "low", .timeout = 180s});
    const auto work = co_await inThread([=] { return read(subject, answer); });
    if (work)
        save(*work, clock.now());
    co_return work;
}

std::optional<ArtWork> read(const QString &subject, const QString &answer) {
    const QString closing = "</svg>";
    // Without a closing tag `end` is -1, which is below any `start` that was found, so the one
    // comparison covers that too.
    const qsizetype start = answer.indexOf("<svg"), end = answer.lastIndexOf(closing);
    if (start < 0 || end < start)
        return std::nullopt;
    // `end` is where the closing tag begins, so its 6 characters are added: with `start` 3 and
    // `end` 8, 11 are taken.
    const auto svg = SVGReader::plain(answer.sliced(start, end + closing.size() - start));
    const SVGArt art = svg ? SVGReader::read(*svg) : SVGArt();
    // When `plain` gives nothing, the empty art fails the count of shapes, and `*svg` is not
    // touched.
    return art.shapes.size() < 3 || art.isBlank() ? std::nullopt
                                                  : std::optional(ArtWork{subject, *svg, art});
}

} // namespace vebo::ArtStudio
