// vebo-calendars: reads and writes the calendars that the desktop's programs share, for Vebo (see
// calendars_link.h).

#include <iostream>
#include <sstream>

#include <glib-unix.h>
#include <unistd.h>

#include "platform/calendars/calendars_link.h"
#include "platform/calendars/shared_calendars.h"

using namespace vebo;

namespace {

std::string decoded(const std::string &text) {
    // A word that the line lacks and "-" both become an empty string. As an identifier that makes
    // the entry a new one, as a text it removes the old one.
    if (text.empty() || text == CalendarsLink::nothing)
        return {};
    gsize size = 0;
    guchar *bytes = g_base64_decode(text.c_str(), &size);
    std::string result(reinterpret_cast<char *>(bytes), size);
    g_free(bytes);
    return result;
}

std::string encoded(const std::string &text) {
    char *const base64 =
        g_base64_encode(reinterpret_cast<const guchar *>(text.data()), text.size());
    std::string result(base64);
    g_free(base64);
    return result;
}

struct Link {
    GMainLoop *loop = g_main_loop_new(nullptr, false);
    // The flush in std::endl sends the line off at once, even when the output is a pipe.
    SharedCalendars calendars{[] { std::cout << "changed" << std::endl; }};
    std::string received = {};

    void answer(const std::string &line) {
        std::istringstream words(line);
        std::string order, id, text;
        words >> order >> id >> text;
        if (order == "read") {
            const auto all = calendars.read();
            std::cout << (all ? "done " + encoded(*all) : "failed") << std::endl;
        } else {
            const bool isDone = calendars.write(decoded(id), decoded(text));
            std::cout << (isDone ? std::string("done ") + CalendarsLink::nothing : "failed")
                      << std::endl;
        }
    }

    // Called by the main loop when there is input. A piece may end within a line or hold several,
    // so the bytes gather in `received`, and only whole lines are answered: of "read\nwri" the
    // first four letters are an order, and "wri" waits for the rest.
    static gboolean receive(int input, GIOCondition, gpointer data) {
        auto &self = *static_cast<Link *>(data);
        char bytes[65536];
        const ssize_t size = ::read(input, bytes, sizeof bytes);
        // At the end of the input, or when reading fails, the main loop ends and the program with
        // it.
        if (size <= 0) {
            g_main_loop_quit(self.loop);
            return G_SOURCE_REMOVE;
        }
        self.received.append(bytes, size_t(size));
        for (size_t end = 0; (end = self.received.find('\n')) != std::string::npos;) {
            self.answer(self.received.substr(0, end));
            self.received.erase(0, end + 1);
        }
        return G_SOURCE_CONTINUE;
    }
};

} // namespace

int main() {
    Link link;
    g_unix_fd_add(STDIN_FILENO, GIOCondition(G_IO_IN | G_IO_HUP), Link::receive, &link);
    g_main_loop_run(link.loop);
}
