/*
 * Reads and writes the calendars and task lists of Evolution Data Server through one client for
 * each enabled and selected source that can be reached. Both kinds of call begin with open(),
 * which connects to the sources unless isOpen_ says that this still holds. Signals from the
 * registry and from clients whose backend has died clear isOpen_, so that the next call connects
 * anew. These signals and those of the views also start a timer, which tells the owner of many
 * changes with one call.
 */
#include "platform/calendars/shared_calendars.h"

#include <set>

namespace vebo {

namespace {

constexpr guint32 doNotWait = guint32(-1); // an account that is offline still has what it had

// Takes over a string that the library has allocated and frees it; null becomes an empty text.
std::string taken(char *text) {
    std::string result(text ? text : "");
    g_free(text);
    return result;
}

/// The time zones that an entry names, as their own definitions.
struct Zones {
    ECalClient *client = nullptr;
    std::set<std::string> known = {};
    std::string text = {};

    // Called for each time zone parameter of an entry. A name goes into `known` before the lookup,
    // so it is asked for once, however many entries and calendars use it: three events in
    // Europe/Berlin add one definition.
    static void add(ICalParameter *name, gpointer data) {
        auto &self = *static_cast<Zones *>(data);
        const char *id = i_cal_parameter_get_tzid(name);
        ICalTimezone *zone = nullptr;
        if (!id || !self.known.insert(id).second ||
            !e_cal_client_get_timezone_sync(self.client, id, &zone, nullptr, nullptr) || !zone)
            return;
        if (const Owned<ICalComponent> definition{i_cal_timezone_get_component(zone)})
            self.text += taken(i_cal_component_as_ical_string(definition.get()));
    }
};

} // namespace

SharedCalendars::SharedCalendars(std::function<void()> changed)
    : changed_(std::move(changed)) {}

// The timer holds a bare pointer to this object and must not fire after its end.
SharedCalendars::~SharedCalendars() {
    if (telling_)
        g_source_remove(telling_);
}

// The registry is made once and kept, as its signals are connected only here. The clients are
// replaced whenever isOpen_ is false. It fails only when there is no registry; a calendar that
// can't be reached is just left out.
bool SharedCalendars::open() {
    if (!registry_) {
        registry_.reset(e_source_registry_new_sync(nullptr, nullptr));
        if (!registry_)
            return false;
        for (const char *signal :
             {"source-added", "source-removed", "source-enabled", "source-disabled"})
            g_signal_connect_swapped(registry_.get(), signal, G_CALLBACK(noteOtherSources), this);
    }
    if (!isOpen_) {
        open_.clear();
        open(E_CAL_CLIENT_SOURCE_TYPE_EVENTS, E_SOURCE_EXTENSION_CALENDAR);
        open(E_CAL_CLIENT_SOURCE_TYPE_TASKS, E_SOURCE_EXTENSION_TASK_LIST);
        isOpen_ = true;
    }
    return true;
}

void SharedCalendars::open(ECalClientSourceType type, const char *extension) {
    GList *sources = e_source_registry_list_enabled(registry_.get(), extension);
    for (GList *one = sources; one; one = one->next) {
        auto *const source = static_cast<ESource *>(one->data);
        if (!e_source_selectable_get_selected(
                E_SOURCE_SELECTABLE(e_source_get_extension(source, extension))))
            continue;
        EClient *client = e_cal_client_connect_sync(source, type, doNotWait, nullptr, nullptr);
        if (!client)
            continue;
        Open &opened = open_.emplace_back(Owned<ECalClient>(E_CAL_CLIENT(client)), nullptr);
        g_signal_connect_swapped(client, "backend-died", G_CALLBACK(noteOtherSources), this);
        ECalClientView *view = nullptr;
        // "#t" matches every entry. Without a view the client still serves to read and write, but
        // its changes aren't told.
        if (!e_cal_client_get_view_sync(opened.client.get(), "#t", &view, nullptr, nullptr))
            continue;
        opened.view.reset(view);
        for (const char *signal : {"objects-added", "objects-modified", "objects-removed"})
            g_signal_connect_swapped(view, signal, G_CALLBACK(noteChange), this);
        e_cal_client_view_start(view, nullptr);
    }
    g_list_free_full(sources, g_object_unref);
}

// Only marks the clients as outdated. They live until the next open(), so the one whose signal is
// being handled isn't destroyed meanwhile.
void SharedCalendars::noteOtherSources(SharedCalendars *self) {
    self->isOpen_ = false;
    noteChange(self);
}

// The first change starts the timer, and later ones don't put it off: changes after 0, 100 and 250
// milliseconds lead to one call at about 300, and one after 400 starts the timer again.
void SharedCalendars::noteChange(SharedCalendars *self) {
    constexpr guint milliseconds = 300; // an account that is synchronised changes many at once
    const auto tell = [](gpointer data) -> gboolean {
        auto *const calendars = static_cast<SharedCalendars *>(data);
        // The source ends with this call. Its number is forgotten first, so that the destructor
        // doesn't remove it again and a change noted during changed_() gets a timer of its own.
        calendars->telling_ = 0;
        calendars->changed_();
        return G_SOURCE_REMOVE;
    };
    if (!self->telling_)
        self->telling_ = g_timeout_add(milliseconds, tell, self);
}

/// A server that has ended comes back for whoever connects to it anew.
std::optional<std::string> SharedCalendars::read() {
    // A calendar that fails clears isOpen_, and the second attempt then connects to all of them
    // anew. What fails again is missing from the result, while the others are still in it.
    const auto all = readOnce();
    return !all || isOpen_ ? all : readOnce();
}

std::optional<std::string> SharedCalendars::readOnce() {
    if (!open())
        return std::nullopt;
    std::string entries;
    // Shared by all calendars, so that a zone used in two of them is defined once in the joined
    // text.
    Zones zones;
    for (const Open &one : open_) {
        zones.client = one.client.get();
        GSList *found = nullptr;
        if (!e_cal_client_get_object_list_sync(zones.client, "#t", &found, nullptr, nullptr)) {
            isOpen_ = false;
            continue;
        }
        for (GSList *each = found; each; each = each->next) {
            auto *const entry = static_cast<ICalComponent *>(each->data);
            i_cal_component_foreach_tzid(entry, Zones::add, &zones);
            entries += taken(i_cal_component_as_ical_string(entry));
        }
        e_util_free_nullable_object_slist(found);
    }
    return "BEGIN:VCALENDAR\r\nVERSION:2.0\r\nPRODID:-//Vebo//EN\r\n" + zones.text + entries +
           "END:VCALENDAR\r\n";
}

bool SharedCalendars::write(const std::string &id, const std::string &text) {
    if (!open())
        return false;
    const Owned<ICalComponent> entry(text.empty() ? nullptr
                                                  : i_cal_component_new_from_string(text.c_str()));
    if (!text.empty() && !entry)
        return false;
    // Without an identifier there must be an entry to add; with neither, the call fails.
    if (id.empty())
        return entry && add(entry.get());
    // The first calendar that knows the identifier gets the change, and its answer is final.
    // E_CAL_OBJ_MOD_ALL means all occurrences of an entry that repeats.
    for (const Open &one : open_) {
        ICalComponent *found = nullptr;
        if (!e_cal_client_get_object_sync(one.client.get(), id.c_str(), nullptr, &found, nullptr,
                                          nullptr))
            continue;
        const Owned<ICalComponent> before(found);
        return entry ? e_cal_client_modify_object_sync(one.client.get(), entry.get(),
                                                       E_CAL_OBJ_MOD_ALL, E_CAL_OPERATION_FLAG_NONE,
                                                       nullptr, nullptr)
                     : e_cal_client_remove_object_sync(one.client.get(), id.c_str(), nullptr,
                                                       E_CAL_OBJ_MOD_ALL, E_CAL_OPERATION_FLAG_NONE,
                                                       nullptr, nullptr);
    }
    return false;
}

/// To where the user's programs put new ones too.
bool SharedCalendars::add(ICalComponent *entry) {
    const bool isTask = i_cal_component_isa(entry) == I_CAL_VTODO_COMPONENT;
    const Owned<ESource> source(isTask ? e_source_registry_ref_default_task_list(registry_.get())
                                       : e_source_registry_ref_default_calendar(registry_.get()));
    // The default calendar need not be in open_, which holds only selected ones, so it gets a
    // connection for this call.
    const Owned<EClient> client(
        source ? e_cal_client_connect_sync(source.get(),
                                           isTask ? E_CAL_CLIENT_SOURCE_TYPE_TASKS
                                                  : E_CAL_CLIENT_SOURCE_TYPE_EVENTS,
                                           doNotWait, nullptr, nullptr)
               : nullptr);
    return client &&
           e_cal_client_create_object_sync(E_CAL_CLIENT(client.get()), entry,
                                           E_CAL_OPERATION_FLAG_NONE, nullptr, nullptr, nullptr);
}

} // namespace vebo
