#pragma once

#include <memory>

#include <QRect>
#include <QStringList>

namespace vebo {

/// A window that another program has on the private desktop, in the hands of its window manager.
class ProgramWindow {
public:
    /// `program` is the name by which its windows are known.
    explicit ProgramWindow(const char *program);
    ~ProgramWindow();

    quint32 id() const;
    /// Where it is, with the frame that the window manager draws round it.
    QRect frame() const;
    /// What has come since the last time: "Ctrl+t", or "close" when it is asked to.
    QStringList received();

private:
    struct Connection;
    std::unique_ptr<Connection> x_;
};

} // namespace vebo
