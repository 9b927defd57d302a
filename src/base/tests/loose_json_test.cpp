/*
 * Checks the search for JSON in loose text: the last object that the given test accepts is found,
 * and what isn't closed or well formed is passed over.
 */
#include "base/loose_json.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(LooseJson, FindsTheLastObjectThatPasses) {
    const struct {
        QString text, found;
    } cases[] = {
        {"no object", ""},
        {R"(Hi {"a": 1} and {"a": {"a": "}\""}} and {"b": 2} bye})", R"({"a": {"a": "}\""}})"},
        {R"({"a": 1} {a: 2})", R"({"a": 1})"},
        {R"(Hi [ {"a": 1} ] bye)", R"([ {"a": 1} ])"},
        {R"(Hi [{"a": 1}, 2])", R"({"a": 1})"},
        {R"({"a": 1)", ""},
        {R"({"a": {"b": 1)", ""},
        {R"({"a": "1", "b")", ""},
        {R"({"a": "1")", R"({"a": "1")"},
    };
    // In the second row {"b": 2} comes later but has no "a", and the brace within the string
    // doesn't end the object. An array around a single object is found with its brackets.
    for (const auto &[text, found] : cases) {
        const auto json =
            lastJsonObject(text, [](const QJsonObject &object) { return object.contains("a"); });
        EXPECT_EQ(json ? text.sliced(json->start, json->length) : "", found);
    }
}
