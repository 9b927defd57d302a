/*
 * Gives the chat providers their means to act on the desktop. The lambdas hold references, so the
 * clock, the desktop and the presence must outlive the returned tools.
 */
#include "assistant/jobs/chat_tools.h"

#include "platform/desktop.h"
#include "platform/mouse.h"
#include "platform/presence.h"
#include "screen/operate/input_synth.h"

namespace vebo {

static Task<Result<>> click(Clock &clock, Mouse &mouse, QPointF point) {
    InputSynth hand(clock, mouse);
    // A failed move returns here, so the button is never pressed at a point that wasn't reached.
    CO_TRY(mouse.moveTo(point));
    co_return co_await hand.click(Qt::LeftButton);
}

std::shared_ptr<ChatTools> chatTools(Clock &clock, Desktop &desktop, const Presence &presence,
                                     std::function<QList<AppEntry>()> installed) {
    return std::make_shared<ChatTools>(
        ChatTools{.clock = clock,
                  .desktop = desktop,
                  .installed = std::move(installed),
                  .isScreenLocked = [&presence] { return presence.isLocked(); },
                  .click = [&](QPointF point) { return click(clock, *desktop.mouse, point); }});
}

} // namespace vebo
