#include "agents/approvals/request_lines.h"

#include <gtest/gtest.h>

#include "model/settings.h"

using namespace vebo;

TEST(RequestLines, SayWhatAnOutsideToolGets) {
    Settings::shared().setLocaleID("en-US");
    const auto line = [](const QByteArray &input) {
        return RequestLines::toolUse(
            {.toolName = "mcp__hub__share", .summary = "hub · share", .inputJSON = input});
    };
    EXPECT_EQ(line(R"({"file": "/home/me/taxes.ods", "with": ["ann", "bob"]})"),
              "hub · share: file : /home/me/taxes.ods, with : ann , bob");
    EXPECT_EQ(line("{}"), "mcp__hub__share: hub · share");
    EXPECT_TRUE(line(R"({"text": ")" + QByteArray(90, 'a') + R"("})").endsWith("… and more"));
}
