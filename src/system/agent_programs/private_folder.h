#pragma once

#include <QTemporaryDir>

namespace vebo {

/// An empty folder of the user's own, which goes with this object. Agent programs take settings and
/// instructions from where they run, and anybody can write into the folder for temporary files.
class PrivateFolder : public QTemporaryDir {
public:
    PrivateFolder();
};

} // namespace vebo
