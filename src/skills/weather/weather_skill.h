#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/questions/question.h"
#include "model/skill_io.h"
#include "skills/weather/weather_service.h"

namespace vebo {

/// Tells the weather of today and of the next days.
class WeatherSkill {
public:
    explicit WeatherSkill(SkillIO &io, WeatherAddresses addresses = WeatherAddresses::usual());

    /// The whole forecast for a brain, and for the user what they have asked. Only the user is
    /// asked for the city: a brain asks by itself.
    Task<DeedOutcome> tell(deed::Weather asked, bool isForBrain);

    WeatherService &service() { return service_; }
    /// Where the user is known to live, or an empty text.
    std::function<QString()> knownHome = [] { return QString(); };
    /// The user has named a city. Gets their words, and the request that is whole with it.
    std::function<void(const QString &words, const intent::Weather &request)> onCity;

private:
    void askForCity(const std::optional<QString> &day);
    Task<DeedOutcome> moveTo(QString city);
    Task<Result<Forecast>> find(QString city);

    SkillIO &io_;
    Clock &clock_;
    WeatherService service_;
    Question question_;
    std::optional<QString> ownCity_; ///< that the user has just named as theirs
    QString lastCity_; ///< meant again as long as the user hasn't said which is theirs
};

} // namespace vebo
