/*
 * Builds an in-memory desktop whose services all work on one shared FakeDesktop. Each service
 * holds a reference back to it and reads its answers from the desktop's fields. Most actions go
 * through perform(), which either fails with the set fault or adds a line to the notes, so a test
 * sets fields, calls a service and then reads the notes. Switches that can be undone go through
 * flip(), which returns a closure that restores the old value. The desktop must outlive its
 * services and those closures, since they refer to it directly.
 */
#include "platform/fake/fake_desktop.h"

#include <QFileInfo>
#include <QKeySequence>

#include "base/enum_names.h"
#include "platform/fake/fake_screen.h"

namespace vebo {

namespace {

// Derived services take over this constructor with `using Fake::Fake`, so a new one needs no code
// of its own to reach the desktop.
template <typename Interface>
struct Fake : Interface {
    explicit Fake(FakeDesktop &all)
        : desktop(all) {}
    /// As a task, since most calls are.
    Task<Result<>> perform(QString note) { co_return desktop.perform(note); }
    // The note comes first, so with a fault set CO_TRY leaves before the state changes. From wifi
    // = true, setWifi(false) notes "wifi off", stores false and returns a closure that stores true
    // again.
    Task<Result<WayBack>> flip(bool FakeDesktop::*state, bool on, QString note) {
        CO_TRY(desktop.perform(note));
        // Nothing changed, so there is nothing to undo: the caller gets an empty WayBack, though
        // the request has been noted.
        if (desktop.*state == on)
            co_return WayBack();
        // The exchange runs when the closure is made, not when it is called: it stores the new
        // value and captures the old one. The closure holds the desktop and not this service.
        // Undoing writes the field directly, so it adds no note and ignores a fault.
        co_return [&all = desktop, state, before = std::exchange(desktop.*state, on)] {
            all.*state = before;
            return ready(Result<>());
        };
    }
    FakeDesktop &desktop;
};

struct FakeApplications : Fake<Applications> {
    using Fake::Fake;
    Task<QList<AppEntry>> list() override { co_return desktop.installed; }
    Task<Result<>> start(AppEntry app) override { return perform("start " + app.name); }
    Task<Result<>> open(QUrl document) override {
        // isDir() looks at the real disk, so the folder has to exist. The new window goes to the
        // front of the list, where first() begins its search.
        if (QFileInfo(document.toLocalFile()).isDir() && desktop.showsFolders)
            desktop.openWindows.prepend({90, {"files"}});
        // The note holds the URL in its encoded form: a space in the path appears as %20.
        return perform("open " + document.toEncoded());
    }
    Task<Result<>> reveal(QString file) override { return perform("reveal " + file); }
    Task<Result<>> openSettings(QString page) override { return perform("settings " + page); }
    Task<Result<>> openTerminal(QString folder, QStringList command) override {
        return perform("terminal " + folder + ' ' + command.join(' '));
    }
};

struct FakeWindows : Fake<Windows> {
    using Fake::Fake;
    QList<AppWindow> list() override { return desktop.openWindows; }
    // The order of openWindows counts as front to back: the earliest visible window that passes
    // wins, and hidden ones are skipped. The result is a copy, so it stays valid when the list
    // changes.
    std::optional<AppWindow> first(const std::function<bool(const AppWindow &)> &test) const {
        for (const AppWindow &window : desktop.openWindows)
            if (window.isVisible && test(window))
                return window;
        return std::nullopt;
    }
    std::optional<AppWindow> active() override { return first(&AppWindow::isVisible); }
    std::optional<AppWindow> at(QPointF point) override {
        return first([&](const AppWindow &window) { return window.frame.contains(point); });
    }
    bool ownHasKeyboard() override { return desktop.screen->hasNotchKeyboard; }
    // An empty notch contains no point, so this is false until a test sets one, and also while
    // FakeMouse lets clicks reach through.
    bool ownHasPointer() override {
        return desktop.screen->notch.contains(desktop.screen->pointer);
    }
    Task<Result<>> activate(quint32 window) override {
        return perform(QString("activate %1").arg(window));
    }
    // There is no result to return, so a fault shows only by the absence of the note. The window
    // stays in openWindows; a test that wants it gone must remove it.
    void close(quint32 window) override { (void)desktop.perform(QString("close %1").arg(window)); }
    Task<Result<>> arrange(quint32 window, WindowAction action) override {
        return perform(enumName(action) + QString(" %1").arg(window));
    }
};

struct FakeKeyboard : Fake<Keyboard> {
    using Fake::Fake;
    Result<> press(QKeyCombination keys) override {
        return desktop.perform("press " + QKeySequence(keys).toString());
    }
    Task<Result<>> type(QString text) override { return perform("type " + text); }
};

struct FakeText : Fake<TextBridge> {
    using Fake::Fake;
    /// Without any, its types.
    static QString textOf(const Content &content) {
        // Content that has only "image/png" gives the text "image/png", so a note or the clipboard
        // still shows what was put there.
        return content.value("text/plain", content.keys().join(' ').toUtf8());
    }
    // The two entries are independent: an absent clipboard leaves out the text, and the secret
    // mark is added even then.
    Task<Content> snapshot() override {
        Content content;
        if (desktop.clipboard)
            content["text/plain"] = desktop.clipboard->toUtf8();
        if (desktop.isClipboardSecret)
            content[secretMark] = "secret";
        co_return content;
    }
    // The returned watch owns the callback and the desktop refers to it weakly, so dropping the
    // watch ends the calls. A second watch takes the place of the first.
    std::unique_ptr<CopyWatch> watchCopies(std::function<void()> copied) override {
        struct Watch : CopyWatch {
            std::shared_ptr<std::function<void()>> call;
        };
        auto watch = std::make_unique<Watch>();
        // Assignment runs from right to left: the watch owns the function before onCopy takes its
        // weak reference. Given to onCopy alone, it would expire at once.
        desktop.onCopy = watch->call = std::make_shared<std::function<void()>>(std::move(copied));
        return watch;
    }
    // Doesn't call onCopy, unlike FakeDesktop::copy(), so what is put here never wakes the
    // watcher.
    void put(const Content &content) override {
        if (desktop.takesCopies)
            desktop.clipboard = textOf(content);
    }
    // True unless a fault is set. Pasting "hi" with Ctrl+V is noted as "paste hi Ctrl+V".
    Task<bool> pasteWith(QKeyCombination keys, QString text) override {
        co_return desktop.perform("paste " + text + ' ' + QKeySequence(keys).toString())
            .has_value();
    }
    Task<Result<>> beginPaste(Content content) override {
        // FakeCapture::grab() picks its colour by this count, so a paste becomes visible on the
        // screen. It rises before perform(), thus also for a paste that fails.
        ++desktop.screen->pastes;
        return perform("paste " + textOf(content));
    }
    // Written straight into the notes, so it is recorded even while a fault is set.
    void endPaste() override { desktop.notes += "clipboard back"; }
    Task<std::optional<QString>> selectedText() override { co_return desktop.selection; }
    Task<std::optional<QString>> clipboardText() override { co_return desktop.clipboard; }
    bool isSelectionOf(quint32 window) override {
        // Without an owner, value_or() puts in the asked window itself and the comparison holds
        // for any id. With owner 3, only window 3 passes.
        return desktop.selectionOwner.value_or(window) == window;
    }
};

struct FakeVolume : Fake<OutputVolume> {
    using Fake::Fake;
    QString mainOutput() override { return "speakers"; }
    std::optional<double> volumeOf(const QString &) override { return desktop.loudness; }
    // An absent loudness stands for an output whose volume can't be set: the call returns false
    // and doesn't create one.
    bool setVolumeOf(const QString &, double volume) override {
        if (desktop.loudness)
            desktop.loudness = volume;
        return desktop.loudness.has_value();
    }
    bool setMuted(bool muted) override {
        desktop.isMuted = muted;
        // Without loudness the && stops before perform(), so the answer is false and no note is
        // added.
        return desktop.loudness && desktop.perform(muted ? "mute" : "unmute");
    }
    bool isMuted() override { return desktop.isMuted; }
};

struct FakeMusic : Fake<MusicPrograms> {
    using Fake::Fake;
    void follow(Listener listener) override { desktop.otherPlayerTells = std::move(listener); }
    // The prefix "player" tells this apart in the notes from pressAnywhere(), which notes the bare
    // key name.
    Task<Result<>> press(MediaKey key) override { return perform("player " + enumName(key)); }
    Task<Result<>> pressAnywhere(MediaKey key) override { return perform(enumName(key)); }
    Task<Result<>> seek(double seconds) override {
        return perform(QString("player seek %1").arg(seconds));
    }
    std::optional<int> volume() const override { return desktop.musicVolume; }
    void setVolume(int volume) override { desktop.musicVolume = volume; }
    void releaseVolume() override {}
};

struct FakePlayback : Fake<Playback> {
    using Fake::Fake;
    void prepare() override {}
    Task<Result<double>> play(QString file) override {
        // A missing file has size 0 and is refused here too. This comes before perform(), so such
        // a file leaves no note and gives `invalid` even when another fault is set.
        if (QFileInfo(file).size() < 100)
            co_return failure(Error::Code::invalid, {});
        // Only the last suffix is cut off: "/music/one.two.mp3" is noted as "play one.two".
        CO_TRY(desktop.perform("play " + QFileInfo(file).completeBaseName()));
        co_return 200.0;
    }
    // This and the three calls below return nothing, so they write their notes directly and a
    // fault doesn't stop them.
    void pause() override { desktop.notes += "pause"; }
    void resume(double) override { desktop.notes += "resume"; }
    void seek(double seconds) override { desktop.notes += QString("seek %1").arg(seconds); }
    void stop() override { desktop.notes += "stop"; }
};

struct FakeDevices : Fake<Devices> {
    using Fake::Fake;
    Task<Result<BatteryState>> battery() override {
        // Reading the battery leaves a note and can fail, unlike isDark(), which just returns the
        // field.
        CO_TRY(desktop.perform("battery"));
        co_return desktop.charge;
    }
    Task<Result<WayBack>> setWifi(bool on) override {
        return flip(&FakeDesktop::wifi, on, on ? "wifi on" : "wifi off");
    }
    Task<Result<WayBack>> setBluetooth(bool on) override {
        return flip(&FakeDesktop::bluetooth, on, on ? "bluetooth on" : "bluetooth off");
    }
    Task<Result<BrightnessChange>> stepBrightness(int step) override {
        CO_TRY(desktop.perform("brightness"));
        const int before = desktop.brightness;
        desktop.brightness += step;
        // The closure restores the absolute value, not the step: after 50 + 10 = 60 it sets 50
        // again, whatever other steps came in between.
        co_return BrightnessChange{before, desktop.brightness, [&all = desktop, before] {
                                       all.brightness = before;
                                       return ready(Result<>());
                                   }};
    }
};

struct FakeSession : Fake<Session> {
    using Fake::Fake;
    Task<Result<>> lock() override { return perform("lock"); }
    Task<Result<>> sleepDisplay() override { return perform("sleep display"); }
    Task<Result<>> takeScreenshot(QString file) override { return perform("screenshot " + file); }
    Task<Result<bool>> isDark() override { co_return desktop.dark; }
    Task<Result<WayBack>> setDark(bool dark) override {
        return flip(&FakeDesktop::dark, dark, dark ? "dark" : "light");
    }
    Task<Result<WayBack>> setDoNotDisturb(bool on) override {
        return flip(&FakeDesktop::isSilent, on, on ? "do not disturb" : "disturb");
    }
};

} // namespace

// The services only store the reference, so they can be made while the desktop is still under
// construction. None of them may use `screen` in its constructor, as it is set last.
FakeDesktop::FakeDesktop() {
    applications = std::make_unique<FakeApplications>(*this);
    windows = std::make_unique<FakeWindows>(*this);
    keyboard = std::make_unique<FakeKeyboard>(*this);
    text = std::make_unique<FakeText>(*this);
    volume = std::make_unique<FakeVolume>(*this);
    music = std::make_unique<FakeMusic>(*this);
    playback = std::make_unique<FakePlayback>(*this);
    // A plain pointer to the object that `playback` owns; it is valid only as long as that object
    // lives.
    ownPlayback = playback.get();
    devices = std::make_unique<FakeDevices>(*this);
    session = std::make_unique<FakeSession>(*this);
    screen = std::make_shared<FakeScreen>(*this);
}

// The clipboard changes first, so that the watcher already finds the new text. The locked pointer
// keeps the function alive while it runs, even if it drops its own watch. takesCopies has no
// effect here.
void FakeDesktop::copy(const QString &copied) {
    clipboard = copied;
    if (const auto call = onCopy.lock())
        (*call)();
}

// A call either fails or is noted, never both, so the notes list just what succeeded. The fault
// stays set until the test clears it.
Result<> FakeDesktop::perform(const QString &note) {
    if (fault)
        return failure(*fault, {});
    notes += note;
    return {};
}

} // namespace vebo
