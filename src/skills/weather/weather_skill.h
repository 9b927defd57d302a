#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/skill_io.h"
#include "skills/weather/city_question.h"
#include "skills/weather/weather_service.h"

namespace vebo {

/// Tells the weather of today and of the next days.
class WeatherSkill {
public:
    WeatherSkill(SkillIO &io, Clock &clock, WeatherAddresses addresses = WeatherAddresses::usual());

    /// The whole forecast for a brain, and for the user what they have asked. Only the user is
    /// asked for the city: a brain asks by itself.
    Task<DeedOutcome> tell(deed::Weather asked, bool isForBrain);

    WeatherService &service() { return service_; }
    CityQuestion &question() { return question_; }

private:
    Task<DeedOutcome> moveTo(QString city);
    Task<Result<Forecast>> find(QString city);

    Clock &clock_;
    WeatherService service_;
    CityQuestion question_;
};

} // namespace vebo
