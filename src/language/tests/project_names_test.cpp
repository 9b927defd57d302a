#include <gtest/gtest.h>

#include "language/project_names.h"

namespace vebo {

TEST(ProjectNames, FindsWhatWasMeant) {
    const QStringList names{"shop-front", "shop", "MyCoolApp", "app2", "Physica", "app11", "ab"};
    const std::pair<const char *, const char *> cases[] = {
        {"shop", "shop"},
        {"shop front", "shop-front"},
        {"my cool app", "MyCoolApp"},
        {"app due", "app2"},
        {"app two", "app2"},
        {"fisica", "Physica"},
        {"app 11", "app11"},
        {"ah", ""},
        {"zanzibar", ""},
        {"?!", ""},
        {"", ""},
    };
    for (const auto &[spoken, expected] : cases) {
        const auto index = ProjectNames::best(spoken, names, 0.8);
        EXPECT_EQ(index ? names[*index] : QString(), expected) << spoken;
    }
}

TEST(ProjectNames, EqualScoresGoToTheShorterThenTheEarlierName) {
    EXPECT_EQ(ProjectNames::best("orto", {"Orto Botanico", "Orto Verde", "Orto Rosso"}, 0.8), 1);
}

} // namespace vebo
