#pragma once

#include <functional>
#include <memory>

#include <QKeyCombination>
#include <QString>

namespace vebo {

struct Shortcut {
    QKeyCombination keys;
    QString label; ///< for the user to read, such as "Alt+Space"
};

/// A shortcut that works whichever program has the keyboard, for as long as this exists.
class HotKey {
public:
    /// Takes the first of these that no other program has taken; null when there is none. `pressed`
    /// may destroy the hot key.
    static std::unique_ptr<HotKey> take(const QList<Shortcut> &choices,
                                        std::function<void()> pressed);

    /// Takes the one for talking.
    static std::unique_ptr<HotKey> registerDefault(std::function<void()> pressed);

    ~HotKey();

    /// Calls, while the result lives, when the user presses a hot key that can't work since another
    /// program, such as one with an open menu, has taken all keys. `press` does what it would do.
    /// The first one that works again ends that. The call may not end it.
    static std::shared_ptr<void>
    watchMissed(std::function<void(std::function<void()> press)> missed);

    const QString &label() const { return label_; }

private:
    class Listener;
    HotKey(QString label, std::unique_ptr<Listener> listener);

    QString label_;
    std::unique_ptr<Listener> listener_;
};

} // namespace vebo
