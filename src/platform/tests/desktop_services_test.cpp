/*
 * Checks that nothing is missing on the test's desktop, and that sound is named once PULSE_SERVER
 * leads nowhere.
 */
#include "platform/desktop_services.h"

#include "testing/run_task.h"

using namespace vebo;

TEST(DesktopServices, NamesWhatIsMissing) {
    SystemClock clock;
    EXPECT_EQ(runTask(missingServices(clock)), QList<DesktopService>());
    qputenv("PULSE_SERVER", "/nowhere");
    EXPECT_EQ(runTask(missingServices(clock)), QList{DesktopService::sound});
    qunsetenv("PULSE_SERVER");
}
