/*
 * Builds a home folder with 300,000 small entries once, then times the search for the one name
 * that differs from the rest.
 */
#include <benchmark/benchmark.h>
#include <QDir>
#include <QTemporaryDir>

#include "skills/files/file_search.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// Should take less than a second.
void oneNameAmong300000Files(benchmark::State &state) {
    const QTemporaryDir home;
    const char *const endings[] = {"txt", "pdf", "jpg", "cpp"};
    QString folder;
    for (int number = 0; number < 300'000; ++number) {
        if (number % 100 == 0) {
            // There are 3000 folders in 60 areas; number 12345 becomes “area 2/folder 123/Report
            // 12345.pdf”.
            folder =
                home.filePath(QString("area %1/folder %2").arg(number / 5000).arg(number / 100));
            QDir().mkpath(folder);
        }
        QFile(folder + QString("/Report %1.%2").arg(number).arg(endings[number % 4]))
            .open(QFile::WriteOnly);
    }
    // It lies in the folder made last. The search gives the name in lower case, so it has to
    // overlook the capital.
    QFile(folder + "/Contratto.pdf").open(QFile::WriteOnly);
    for (auto _ : state)
        if (runTask(searchFiles(home.path(), {.words = {"contratto"}}, FileKind::any)).size() != 1)
            return state.SkipWithError("the file was not found");
}
BENCHMARK(oneNameAmong300000Files)->Iterations(3)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
