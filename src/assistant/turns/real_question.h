#pragma once

#include "model/deeds/deed.h"
#include "skills/calendar/calendar_skill.h"

namespace vebo {

struct Services;

/// What the user is asked before a deed: it names what would really be touched as that is called
/// there, whatever whoever wants it calls it. Or why it can't be done. `deed` then means just that.
Task<CalendarSkill::Asked> realQuestion(Deed &deed, Services &services);

} // namespace vebo
