#include <benchmark/benchmark.h>
#include <QCoreApplication>
#include <QLoggingCategory>

int main(int argc, char **argv) {
    QCoreApplication application(argc, argv);
    QLoggingCategory::setFilterRules("vebo.*=false"); // the log would cost more than the work
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return 2;
    benchmark::RunSpecifiedBenchmarks();
}
