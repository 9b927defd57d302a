/*
 * Checks how spoken words are matched to the user's project names, at two levels. The first takes
 * a bare name and looks for the closest entry in a list; the second takes a whole request, finds
 * names anywhere in it, and sorts them into those surely meant and those only possible. Both use
 * tables of spoken text and expected result, so a new case is one more row.
 */
#include <gtest/gtest.h>

#include "language/project_names.h"
#include "language/rules/named_in_request.h"

namespace vebo {

TEST(ProjectNames, FindsWhatWasMeant) {
    // Near neighbours stand together on purpose: "shop" must win over the earlier "shop-front",
    // "app due" must reach "app2" and not "app11", and "ah" must not pass for "ab".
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
        // The result is an optional index into the list, empty when no name reaches 0.8. It then
        // becomes a null QString, which equals "", so the rows expecting "" are the ones without a
        // match.
        const auto index = ProjectNames::best(spoken, names, 0.8);
        EXPECT_EQ(index ? names[*index] : QString(), expected) << spoken;
    }
}

TEST(ProjectsNamed, WhereverTheyStand) {
    const ParseContext context{
        .projectNames = {"farm", "orto", "login", "test", "MyCoolApp", "band-site", "sito-scuola"}};
    struct Case {
        const char *request;
        // A row that leaves out the second list demands that nothing was merely possible.
        QStringList meant, possible = {};
    };
    // Small words decide: "add a dark mode to farm" means the project, "make a farm" only may. A
    // name after "project" counts even when the context lacks it, as with "moon".
    const Case cases[] = {
        {"fix the login in farm and add a test", {"farm"}, {"login", "test"}},
        {"add a dark mode to farm please", {"farm"}},
        {"in farm fix the header", {"farm"}},
        {"the header in farm looks wrong", {"farm"}},
        {"aggiungi il menu della pagina a orto e poi fermati", {"orto"}},
        {"make a farm", {}, {"farm"}},
        {"controlla i link del login", {"login"}},
        {"tidy up the css of the farm", {"farm"}},
        {"sistema il calendario nel sito della scuola", {"sito-scuola"}},
        {"sistema il progetto orto", {"orto"}},
        {"fix my cool app's header in my cool app", {"MyCoolApp"}, {"MyCoolApp"}},
        {"copy the header from orto to farm", {"orto", "farm"}},
        {"fix the header in project moon", {"moon"}},
        {"fix the login", {}, {"login"}},
        {"draw a logo for the farm page", {"farm"}},
        {"fix the header in form and run it", {}, {"farm"}}, // which may be misheard
        {"write a page for form", {}, {"farm"}},
        {"add a form", {}},
        {"fix the header in the form", {}},
        {"the farm project needs a header", {"farm"}},
        {"should look at why orto is so slow", {}, {"orto"}},
        {"add farm animals", {}, {"farm"}},
        {"clean up farm", {"farm"}},
        {"clean up farm and my cool app", {"farm", "MyCoolApp"}},
        {"fix the header in both orto and farm", {"orto", "farm"}},
        {"sistema orto, farm e my cool app", {"orto", "farm", "MyCoolApp"}},
        {"clean up farm and add a header", {}, {"farm"}},
        {"carry on with my cool app", {"MyCoolApp"}},
        {"add a header", {}},
    };
    // Lists compare in order, so "from orto to farm" must give orto first, although the context
    // lists farm before it.
    for (const auto &[request, meant, possible] : cases) {
        const Request said(QString::fromUtf8(request));
        const rules::NamedProjects named = rules::projectsNamed(said.words(), context);
        EXPECT_EQ(named.meant, meant) << request;
        EXPECT_EQ(named.possible, possible) << request;
    }
}

// The last two names both have 10 characters against 13 for "Orto Botanico", so index 1 wins as
// the earlier of the shorter ones.
TEST(ProjectNames, EqualScoresGoToTheShorterThenTheEarlierName) {
    EXPECT_EQ(ProjectNames::best("orto", {"Orto Botanico", "Orto Verde", "Orto Rosso"}, 0.8), 1);
}

} // namespace vebo
