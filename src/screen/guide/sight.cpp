/*
 * Takes a picture of one display and finds what on it can be pointed at. ofPicture() shoots the
 * screen, draws the stroke in and encodes the result. take() adds a scan of the controls and,
 * where that gives none, starts to read the words in the picture without waiting for them. The
 * reading completes words_, and targets() waits for it for a limited time, so the caller can ask a
 * model meanwhile. reading_ is shared, so copies of a Sight keep the same reading going.
 */
#include "screen/guide/sight.h"

#include <QRegularExpression>

#include "base/fenced_text.h"
#include "base/worker.h"
#include "model/settings.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"
#include "platform/mouse.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_shot.h"

namespace vebo {

namespace {

/// Each run of up to three words is a target, since the names of neighbouring buttons are often
/// read as one line.
UIMap targetsIn(const QList<TextBox> &lines) {
    static const QRegularExpression word(R"(\S+)");
    UIMap map;
    for (const TextBox &line : lines) {
        const auto add = [&](qsizetype from, qsizetype to) {
            // Letters are taken as equally wide, so the frames are estimates. In "Save File", 90
            // wide, a letter is 10: "File" runs from 5 to 9, so its left edge moves by 50 and its
            // right edge by 0.
            const double letter = line.frame.width() / double(line.text.size());
            map.controls +=
                {.id = -1 - int(map.controls.size()),
                 .label = line.text.sliced(from, to - from),
                 .frame = line.frame.adjusted(letter * double(from), 0,
                                              letter * double(to - line.text.size()), 0)};
        };
        QList<qsizetype> starts;
        for (const QRegularExpressionMatch &found : word.globalMatch(line.text)) {
            // The newest start comes first. In "New Open Save As", the word "Save" adds "Save",
            // "Open Save" and "New Open Save".
            starts.prepend(found.capturedStart());
            for (const qsizetype start : starts.mid(0, 3))
                add(start, found.capturedEnd());
        }
        // Up to three words, the loop has already added the whole line.
        if (starts.size() > 3)
            add(0, line.text.size());
    }
    return map;
}

Task<> readWords(TextRecognizer &recognizer, QImage picture, QRectF area, Completion<UIMap> words) {
    const auto lines = co_await recognizer.read(std::move(picture), area);
    // Completed on failure too, so that whoever waits goes on at once and not only at the time
    // limit.
    words.complete(lines ? targetsIn(*lines) : UIMap()); // then the model's own points serve
}

Task<UIMap> waitFor(Completion<UIMap> words) {
    co_return co_await words;
}

} // namespace

Task<Result<Sight>> Sight::ofPicture(Perception &eyes, QList<QPointF> stroke,
                                     std::optional<QPointF> place) {
    const int maxSide = Settings::shared().brainMode() == BrainMode::pro ? 1280 : 1024;
    Sight sight;
    // Noted before the first co_await, during which the screen may change.
    sight.screen = SeenScreen(eyes.desktop);
    const ScreenImage shot = CO_TRY(co_await ScreenShot::take(
        eyes.desktop, place.value_or(eyes.desktop.mouse->position()), maxSide));
    sight.display = shot.displayFrame;
    sight.pixels_ = shot.whole;
    // The stroke goes only into the encoded picture. pixels_ stays without it, so it covers no
    // words when they are read.
    sight.jpeg = co_await inThread([shot, stroke] {
        return ScreenShot::jpegBase64(ScreenShot::burnIn(stroke, shot.image, shot.displayFrame),
                                      80);
    });
    if (sight.jpeg.isEmpty())
        co_return failure(Error::Code::invalid, localized("Non riesco a catturare lo schermo.",
                                                          "I can't capture the screen."));
    co_return sight;
}

Task<Result<Sight>> Sight::take(Perception &eyes, QString question, QList<QPointF> stroke,
                                std::optional<RunningApp> app) {
    Sight sight = CO_TRY(co_await ofPicture(eyes, std::move(stroke)));
    // Taken out so that the large picture doesn't live on in the returned Sight; only the reading
    // below needs it.
    QImage pixels = std::exchange(sight.pixels_, {});
    // Without this ability scan stays empty, hasControls() is false, and the words are read
    // instead.
    if (DesktopLimits::allows(DesktopLimits::Ability::controlFrames))
        sight.scan = co_await eyes.scan(sight.display, question, std::move(app));
    if (!sight.hasControls())
        sight.reading_ = std::make_shared<TaskSlot>(readWords(
            *eyes.desktop.textRecognizer, std::move(pixels), sight.display, sight.words_));
    co_return sight;
}

QString Sight::controlsList() const {
    if (!hasControls())
        return {};
    const QString page =
        scan->page ? localized("Pagina: ", "Page: ") + *scan->page + "\n\n" : QString();
    return localized("\n\nControlli di %1 (indica con il numero):\n",
                     "\n\nControls of %1 (point by number):\n")
               .arg(scan->map.app) +
           fenced(page + scan->map.describe(display, userLanguage()));
}

Task<UIMap> Sight::targets(Clock &clock) const {
    // Either the controls were found, or this Sight came from ofPicture(), which gives an empty
    // map.
    if (!reading_)
        co_return scan ? scan->map : UIMap();
    // The limit ends the waiting, not the reading, which reading_ holds.
    co_return (co_await withTimeLimit(clock, 2s, waitFor(words_))).value_or(UIMap());
}

} // namespace vebo
