#include <benchmark/benchmark.h>
#include <QGuiApplication>
#include <QLoggingCategory>

int main(int argc, char **argv) {
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen"); // the private desktop asks for its own
    qputenv("QT_QUICK_BACKEND", "software");     // as Vebo itself draws
    QGuiApplication application(argc, argv);
    QLoggingCategory::setFilterRules("vebo.*=false"); // the log would cost more than the work
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return 2;
    benchmark::RunSpecifiedBenchmarks();
}
