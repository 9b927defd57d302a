#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include <libecal/libecal.h>

namespace vebo {

struct Unreference {
    void operator()(gpointer object) const { g_object_unref(object); }
};
template <typename T>
using Owned = std::unique_ptr<T, Unreference>;

/// The calendars and lists of tasks of Evolution Data Server. Each call waits for its answer.
class SharedCalendars {
public:
    /// `changed` is called from the main loop.
    explicit SharedCalendars(std::function<void()> changed);
    SharedCalendars(const SharedCalendars &) = delete;
    SharedCalendars &operator=(const SharedCalendars &) = delete;
    ~SharedCalendars();

    /// All that the user has on show; nothing where the server can't be reached.
    std::optional<std::string> read();
    /// See Calendars::write.
    bool write(const std::string &id, const std::string &text);

private:
    struct Open {
        Owned<ECalClient> client;
        Owned<ECalClientView> view;
    };

    std::optional<std::string> readOnce();
    bool open();
    void open(ECalClientSourceType type, const char *extension);
    bool add(ICalComponent *entry);
    static void noteChange(SharedCalendars *self);
    static void noteOtherSources(SharedCalendars *self);

    std::function<void()> changed_;
    Owned<ESourceRegistry> registry_;
    std::vector<Open> open_;
    bool isOpen_ = false;
    guint telling_ = 0; ///< the timer that gathers changes
};

} // namespace vebo
