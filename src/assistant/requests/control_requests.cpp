#include "assistant/requests/control_requests.h"

#include "assistant/requests/intent_dispatch.h"
#include "assistant/services.h"
#include "language/intent_parser.h"
#include "platform/desktop_limits.h"

namespace vebo {

/// The answer to a question must not wait longer for a slow program.
static constexpr milliseconds longestLook = 600ms;

Task<bool> ControlRequests::take(QString text) {
    const auto front = services_.perception.apps.front();
    const bool mayBe =
        IntentParser::aboutControl(text, {.isControl = [](const QString &) { return true; }})
            .has_value();
    if (!mayBe || !front || !DesktopLimits::allows(DesktopLimits::Ability::controlFrames))
        co_return false;
    const auto scan = co_await withTimeLimit(
        services_.clock, longestLook,
        services_.perception.scanner.scan(front->frontWindow().frame, text, front));
    if (!scan || !*scan)
        co_return false;
    const auto meaning = IntentParser::aboutControl(
        text,
        {.isControl = [&map = (*scan)->map](const QString &name) { return map.hasCommand(name); }});
    if (meaning)
        dispatch_.handle(text, *meaning);
    co_return meaning.has_value();
}

} // namespace vebo
