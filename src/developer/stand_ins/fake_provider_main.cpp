/*
 * Sets up a FakeProvider from the command line and prints host, path and manner of the requests it
 * reports. Manners are set by host, so names of the catalogue are turned into hosts first.
 */
#include <cstdio>

#include <QCoreApplication>

#include "model/providers/provider_catalog.h"
#include "testing/fake_provider.h"

using namespace vebo;

namespace {

const char usage[] = R"(fake-provider PORT [PROVIDER=MANNER[,MANNER…]]…
Plays all online providers of language models, for a Vebo that was started with
VEBO_PROVIDERS=http://127.0.0.1:PORT in its environment.

PROVIDER is one of the catalogue, such as groq; one of its paths, such as groq/models; or "*" for
all others. Each MANNER is for one request, the last one for all that follow. A manner is one of
)";

/// The host behind "groq" or "groq/models".
QString hostOf(const QString &name) {
    // For "groq/models" the slash is at 4: "groq" is looked up, and "/models" is put behind its
    // host. Without a slash the index is -1, for which left() gives the whole name. A name without
    // an entry, such as "*", stays as it is.
    const qsizetype slash = name.indexOf('/');
    const ProviderEntry *entry = ProviderCatalog::entry(name.left(slash));
    return entry ? QUrl(entry->baseURL).host() + (slash < 0 ? "" : name.sliced(slash)) : name;
}

} // namespace

int main(int argc, char **argv) {
    QCoreApplication application(argc, argv);
    const QStringList words = application.arguments();
    const int port = words.value(1).toInt();
    if (port <= 0 || port > 65535)
        return std::fprintf(stderr, "%s%s\n", usage, FakeProvider::usage), 2;

    FakeProvider provider{quint16(port)};
    if (!provider.isListening())
        return std::fprintf(stderr, "can't listen on port %d\n", port), 1;
    provider.onRequest = [](const FakeProvider::Request &request, const QString &manner) {
        std::printf("%s%s: %s\n", qPrintable(request.host), qPrintable(request.path),
                    qPrintable(manner));
        std::fflush(stdout);
    };
    // sliced(2) needs at least two words, which the check of the port has made sure of. Only the
    // first = divides, so a manner may hold one itself.
    for (const QString &word : words.sliced(2))
        provider.setManners(hostOf(word.section('=', 0, 0)), word.section('=', 1).split(','));
    return QCoreApplication::exec();
}
