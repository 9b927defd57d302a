#include <gtest/gtest.h>
#include <QMetaProperty>

#include "model/settings.h"

using namespace vebo;

namespace {

/// Has each test begin with the preferences of a new user, whatever the one before it has changed.
class NewUser : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo & /*test*/) override {
        const Settings usual{QString()};
        const QMetaObject &type = Settings::staticMetaObject;
        for (int i = type.propertyOffset(); i < type.propertyCount(); ++i)
            type.property(i).write(&Settings::shared(), type.property(i).read(&usual));
    }
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new NewUser);
    return true;
}();

} // namespace
