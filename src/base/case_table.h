#pragma once

#include "base/enum_names.h"

namespace vebo {

/// A value for each case of an enumeration. It doesn't compile while one is missing.
///
///     const CaseTable<Answer, QColor> colors({{Answer::yes, Qt::green}, {Answer::no, Qt::red}});
template <typename Enum, typename Value>
class CaseTable {
public:
    template <size_t count>
    constexpr explicit CaseTable(const std::pair<Enum, Value> (&rows)[count]) {
        static_assert(count == enumCount<Enum>);
        for (const auto &[key, value] : rows)
            values_[size_t(key)] = value;
    }

    constexpr const Value &operator[](Enum key) const { return values_[size_t(key)]; }

private:
    std::array<Value, enumCount<Enum>> values_{};
};

} // namespace vebo
