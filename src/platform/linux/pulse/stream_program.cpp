#include "platform/linux/pulse/stream_program.h"

#include <unistd.h>

#include "platform/linux/xdg/program_id.h"

namespace vebo {

QString property(const pa_proplist *properties, const char *name) {
    return QString::fromUtf8(pa_proplist_gets(properties, name));
}

StreamProgram::StreamProgram(const pa_proplist *stream)
    : process(property(stream, PA_PROP_APPLICATION_PROCESS_ID).toLongLong())
    , file(property(stream, PA_PROP_APPLICATION_PROCESS_BINARY))
    , id(programID(file, property(stream, PA_PROP_APPLICATION_ID))) {
    if (process == getpid())
        id.clear();
    else if (id.isEmpty())
        id = QString("pid %1").arg(process);
}

} // namespace vebo
