#pragma once

#include "model/actions/tool_outcome.h"
#include "model/skill_io.h"
#include "skills/weather/city_question.h"
#include "skills/weather/weather_service.h"

namespace vebo {

/// Tells the weather of today and of the next days.
class WeatherSkill {
public:
    WeatherSkill(SkillIO &io, Clock &clock, WeatherAddresses addresses = WeatherAddresses::usual());

    /// Without a city it is the user's. A brain gets the whole forecast to read.
    Task<ToolOutcome> handle(std::optional<QString> city, std::optional<QString> day,
                             bool viaBrain);

    WeatherService &service() { return service_; }
    CityQuestion &question() { return question_; }

private:
    Task<> tell(intent::Weather request);
    Task<Result<Forecast>> find(QString city);

    SkillIO &io_;
    Clock &clock_;
    WeatherService service_;
    CityQuestion question_;
    TaskSlot answering_;
};

} // namespace vebo
