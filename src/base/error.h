#pragma once

#include <expected>
#include <QString>

namespace vebo {

/// Why something did not work.
struct Error {
    enum class Code {
        cancelled,   ///< stopped by the user or by its owner
        invalid,     ///< the other side, or a file, said something that makes no sense
        notFound,    ///< a file, a program or a service isn't there
        refused,     ///< not allowed, or a wrong key
        timedOut,    ///< no answer within its time limit
        unavailable, ///< it's there but can't work now: no network, a full disk, a busy server
    };

    Code code = Code::unavailable;
    QString message; ///< a sentence for the user
    QString detail;  ///< for the log: never what people said, typed or copied, and no key
};

/// A type of its own, so that dropping one without a look at it doesn't compile.
template <typename T = void>
struct [[nodiscard]] Result : std::expected<T, Error> {
    using std::expected<T, Error>::expected;
};

inline std::unexpected<Error> failure(Error::Code code, QString message, QString detail = {}) {
    return std::unexpected(Error{code, std::move(message), std::move(detail)});
}

} // namespace vebo

/// The value of a Result; when it holds an error, the function returns that error instead.
#define TRY(...)                                                                                   \
    ({                                                                                             \
        auto tried = (__VA_ARGS__);                                                                \
        if (!tried)                                                                                \
            return std::unexpected(std::move(tried).error());                                      \
        *std::move(tried);                                                                         \
    })

/// TRY for coroutines.
#define CO_TRY(...)                                                                                \
    ({                                                                                             \
        auto tried = (__VA_ARGS__);                                                                \
        if (!tried)                                                                                \
            co_return std::unexpected(std::move(tried).error());                                   \
        *std::move(tried);                                                                         \
    })
