#include "assistant/requests/control_requests.h"

#include "assistant/requests/intent_dispatch.h"
#include "assistant/services.h"
#include "language/intent_parser.h"
#include "platform/desktop_limits.h"

namespace vebo {

/// The answer to a question must not wait longer for a slow program.
static constexpr milliseconds longestLook = 600ms;

Task<bool> ControlRequests::take(QString request) {
    const auto isAnything = [](const QString &) { return true; };
    const auto front = services_.perception.apps.front();
    const bool mayBe =
        IntentParser::aboutControl(request, {.isControl = isAnything, .isNamedControl = isAnything})
            .has_value();
    if (!mayBe || !front || !DesktopLimits::allows(DesktopLimits::Ability::controlFrames))
        co_return false;
    const auto scan = co_await withTimeLimit(
        services_.clock, longestLook,
        services_.perception.scan(front->frontWindow().frame, request, front));
    if (!scan || !*scan)
        co_return false;
    // A mere name may as well go on from what Vebo has just done or told.
    using Kind = History::Kind;
    const bool isAlone = !services_.history.newest({Kind::deed, Kind::text, Kind::files}, 2min);
    const UIMap &map = (*scan)->map;
    const auto meaning = IntentParser::aboutControl(
        request,
        {.isControl = [&](const QString &name) { return map.hasCommand(name); },
         .isNamedControl = [&](const QString &name) { return isAlone && map.hasNamed(name); }});
    if (meaning)
        dispatch_.handle(request, *meaning);
    co_return meaning.has_value();
}

} // namespace vebo
