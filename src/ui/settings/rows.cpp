/*
 * Makes the rows of which the settings pages consist. Each function names the view that draws the
 * row, fills a map with the values it shows and stores its actions by name, so the view needs no
 * knowledge of the model. Rows for a setting go through bound, which reads the property at once
 * and writes it back on an edit. The other rows get their values and functions from the caller. A
 * row is a snapshot, and its functions may hold references to the model or the page's state, which
 * must outlive it.
 */
#include "ui/settings/rows.h"

#include "model/notch/notch.h"
#include "model/settings.h"

namespace vebo::Rows {

namespace {

// Fits a tap, which takes no argument, to the form that a row's actions have. The value sent by
// the view is dropped.
Row::Action action(Tap tap) {
    return [tap = std::move(tap)](const QVariant &) { tap(); };
}

QVariantMap shown(const Words &words) {
    return {{"text", words.text},
            {"size", words.size},
            {"color", Colors::white(words.opacity)},
            {"weight", int(words.weight)},
            {"lines", words.lines},
            {"design", words.design},
            {"spoken", words.spoken}};
}

/// Each chip is an action of its row, under the chip's name.
void addChips(Row &row, const char *place, const QList<Chip> &chips) {
    QVariantList list;
    for (const Chip &chip : chips) {
        list += QVariantMap{{"name", chip.name},
                            {"symbol", chip.symbol},
                            {"text", chip.text},
                            {"tint", chip.tint},
                            {"filled", chip.look == Chip::Look::filled}};
        // The left and right chips of a row share this one map, so a repeated name would make both
        // chips run the action that was added last.
        row.actions[chip.name] = action(chip.tap);
    }
    row.shows[place] = list;
}

/// Its view shows the setting's value, and writes the one that the user gives it.
Row bound(const char *view, const char *setting, QVariantMap shows) {
    // The name must be that of a property of Settings: an unknown one gives an invalid value,
    // which the assertion below catches in debug builds.
    shows["value"] = Settings::shared().property(setting);
    Q_ASSERT(shows["value"].isValid());
    // Keeps the pointer and not a copy of the name, so the name has to outlive the row, as a
    // string literal does.
    const auto write = [setting](const QVariant &value) {
        Settings::shared().setProperty(setting, value);
    };
    return {view, setting, shows, {{"edit", write}}};
}

QVariantMap toggleFace(const Text &title, const QString &subtitle, const QColor &tint,
                       const QColor &subtitleColor) {
    return {{"title", localized(title)},
            {"subtitle", subtitle},
            {"tint", tint},
            {"subtitleColor", subtitleColor}};
}

} // namespace

Row section(const QString &name, const Text &title, QList<Row> rows) {
    return {"Section", name, {{"title", localized(title)}}, {}, std::move(rows)};
}

Row group(const QString &name, Room room, QList<Row> rows) {
    return {
        "Group", name, {{"between", room.between}, {"around", room.around}}, {}, std::move(rows)};
}

// The page remembers a single name, so opening one fold closes the other. A tap on the open fold
// stores an empty name. The inner rows are worked out just for the open fold, which spares the
// work for closed ones.
Row fold(const PageState &page, const Fold &fold, const std::function<QList<Row>()> &rows) {
    const bool isOpen = page.unfolded == fold.name;
    // Refers to the string itself and not to the PageState, which may be gone by the time of the
    // tap.
    const auto flip = [&unfolded = page.unfolded, next = isOpen ? QString() : fold.name] {
        unfolded = next;
    };
    return {"Fold",
            fold.name,
            {{"symbol", fold.symbol},
             {"color", fold.color},
             {"title", fold.title},
             {"aside", fold.aside},
             {"isOpen", isOpen}},
            {{"tap", action(flip)}},
            isOpen ? rows() : QList<Row>()};
}

Row text(const QString &name, const Words &words) {
    return {"Text", name, shown(words)};
}

Row heading(const QString &name, const QString &title, double size, const QString &aside) {
    return {"Heading", name, {{"title", title}, {"size", size}, {"aside", aside}}};
}

Row progress(const QString &name, const QString &label, double fraction) {
    return {"Progress", name, {{"label", label}, {"parts", QVariantList{fraction}}}};
}

// Draws one part for each step, full up to the one reached: 2 of 3 gives 1, 1 and 0. It shares its
// view with progress, which has a single part filled by a fraction.
Row steps(const QString &name, int reached, int count) {
    QVariantList parts;
    for (int step = 1; step <= count; ++step)
        parts += step <= reached ? 1.0 : 0.0;
    const QString label = localized("Passo %1 di %2", "Step %1 of %2").arg(reached).arg(count);
    return {"Progress", name, {{"label", label}, {"parts", parts}}};
}

Row chips(const QString &name, const QList<Chip> &left, const QList<Chip> &right) {
    Row row{"Chips", name};
    addChips(row, "left", left);
    addChips(row, "right", right);
    return row;
}

Sign readiness(bool isReady) {
    return {Sign::Kind::dot, isReady ? Colors::green : Colors::orange};
}

Row line(const Line &line) {
    Row row{"Line",
            line.name,
            {{"sign", enumName(line.sign.kind)},
             {"signColor", line.sign.color},
             {"symbol", line.sign.symbol},
             {"title", shown(line.title)},
             {"detail", shown(line.detail)},
             {"mark", shown(line.mark)},
             {"value", shown(line.value)},
             {"isBusy", line.isBusy},
             {"hasPlate", line.hasPlate}}};
    addChips(row, "chips", line.chips);
    return row;
}

Row toggle(const char *setting, const Text &title, const QString &subtitle, const QColor &tint,
           const QColor &subtitleColor) {
    return bound("Toggle", setting, toggleFace(title, subtitle, tint, subtitleColor));
}

// For a state that isn't a Settings property: the caller gives the value and receives the new one.
// The view is the same as for a bound switch, so the keys "value" and "edit" must match those in
// bound.
Row toggle(const QString &name, const Text &title, const QString &subtitle, bool isOn,
           std::function<void(bool)> set) {
    Row row{"Toggle", name, toggleFace(title, subtitle, Colors::accent, Colors::white(0.45))};
    row.shows["value"] = isOn;
    row.actions["edit"] = [set = std::move(set)](const QVariant &value) { set(value.toBool()); };
    return row;
}

// An edit stores the option's value, and the label is just for show.
Row choice(const char *setting, const QList<std::pair<QVariant, QString>> &options) {
    QVariantList list;
    for (const auto &[value, label] : options)
        list += QVariantMap{{"value", value}, {"label", label}};
    return bound("Choice", setting, {{"options", list}});
}

Row speed(const char *setting, const Text &label, double from, double to) {
    return bound("Speed", setting, {{"label", localized(label)}, {"from", from}, {"to", to}});
}

Row mascots() {
    const auto card = [](MascotKind kind, const Text &name, const Text &personality) {
        return QVariantMap{{"kind", enumName(kind)},
                           {"name", localized(name)},
                           {"personality", localized(personality)}};
    };
    // The cards are written out by hand, so a new MascotKind needs one here to be offered. The
    // moods below follow their enumeration by themselves.
    const QVariantList cards{
        card(MascotKind::vebo, {"Vebo", "Vebo"},
             {"Cambia colore col modello e il momento", "Colour follows the model and the moment"}),
        card(MascotKind::scintilla, {"Scintilla", "Spark"},
             {"Iperattiva: salta, fa l'occhiolino, gira", "Hyper: bounces, winks, spins"}),
        card(MascotKind::mochi, {"Mochi", "Mochi"},
             {"Dormigliona e calma: sonnecchia", "Sleepy and calm: dozes off"}),
        card(MascotKind::classic, {"Classico", "Classic"},
             {"Il globo originale, senza faccina", "The original orb, no face"})};
    QVariantList moods;
    for (const MascotMood mood : enumValues<MascotMood>)
        moods += enumName(mood);
    return bound("Mascots", "mascot", {{"cards", cards}, {"moods", moods}});
}

Row option(const Option &option) {
    Row row{"Choosable",
            option.name,
            {{"title", option.title},
             {"subtitle", option.subtitle},
             {"isChosen", option.isChosen},
             {"preview",
              option.preview ? localized("Ascolta %1", "Hear %1").arg(option.title) : QString()}},
            {{"choose", action(option.choose)}}};
    // The action exists just when there is something to hear, in step with the "preview" text
    // above, which is empty otherwise.
    if (option.preview)
        row.actions["preview"] = action(option.preview);
    return row;
}

Row navigation(AppModel &model, NotchPage page, const QString &symbol, const QColor &tint,
               const QString &value) {
    return {"Navigation",
            "settings." + enumName(page),
            {{"symbol", symbol}, {"tint", tint}, {"title", title(page)}, {"value", value}},
            {{"tap", action([&model, page] { model.notch().navigate(page); })}}};
}

Row removable(const QString &name, const QString &text, const QString &removeLabel, Tap remove) {
    return {"Removable",
            name,
            {{"text", text}, {"remove", removeLabel}},
            {{"remove", action(std::move(remove))}}};
}

} // namespace vebo::Rows
