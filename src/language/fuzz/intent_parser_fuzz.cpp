#include "language/intent_json.h"
#include "language/intent_parser.h"

using namespace vebo;

extern "C" int LLVMFuzzerTestOneInput(const char *data, size_t size) {
    static const ParseContext contexts[] = {
        {},
        {.awaitingAnswer = true,
         .projectNames = {QStringLiteral("Orto"), QStringLiteral("MyCoolApp2")},
         .hasFileResults = true},
    };
    // An even number of bytes is read as UTF-16 too, for halves of surrogate pairs.
    const QString utf8 = QString::fromUtf8(data, qsizetype(size));
    const QString utf16(reinterpret_cast<const QChar *>(data), qsizetype(size / 2));
    for (const ParseContext &context : contexts)
        for (const QString &text : {utf8, utf16})
            if (toJson(IntentParser::parse(text, context)).isEmpty())
                std::abort();
    return 0;
}
