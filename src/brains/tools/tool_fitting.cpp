/*
 * Fits a model's call to the tools there are, even where names, values or nesting are off. First
 * find() chooses the tool, then arguments() flattens the JSON, sets fields about time aside and
 * hands out the others by name, by choice and at last by guess. Every field given to a parameter
 * moves from left to known, so each step works on what the earlier ones couldn't place. What
 * nobody takes is passed on under its own name, where ToolArgs can still read it or report it as
 * unread.
 */
#include "brains/tools/tool_fitting.h"

#include <QJsonArray>
#include <QRegularExpression>

#include "base/json.h"
#include "brains/tools/tool_words.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/words_of_text.h"

namespace vebo::ToolFitting {

namespace {

// A likeness has to be above this, as the searches start with it as their best and skip whatever
// is equal or lower.
constexpr double leastLikeness = 0.55;

/// The name that these words mean, unless two fit equally well.
std::optional<qsizetype> meant(const QStringList &words, const QStringList &names) {
    std::optional<qsizetype> likeliest;
    double best = leastLikeness;
    for (qsizetype place = 0; place < names.size(); ++place) {
        const QStringList name = ToolWords::split(names[place]);
        if (name.join("") == words.join("")) // "playpause"
            return place;
        double likeness = ToolWords::likeness(words, name);
        // The 0.01 only breaks ties in favour of such a name, while the 0.2 is enough to drop 0.7
        // below the threshold.
        if (!ToolWords::tellAny(name)) // "alarm" sets one, and "delete_alarm" doesn't
            likeness += ToolWords::tellOther(words, {"add"}) ? -0.2 : 0.01;
        // A tie clears the answer but keeps the mark: after 0.7 and 0.7 nothing is chosen, unless
        // a later name reaches more, say 0.8.
        if (likeness == best)
            likeliest.reset();
        if (likeness <= best)
            continue;
        best = likeness;
        likeliest = place;
    }
    return likeliest;
}

QStringList choicesOf(const ToolParameter &parameter) {
    // Empty for a parameter without an enum, which suits() and choose() take to mean that there is
    // nothing to choose from.
    return parameter.schema["enum"].toVariant().toStringList();
}

/// What is said besides, for one of a parameter's choices: {"dark_mode": "on"}
QString wordsOf(const QString &name, const QJsonValue &value) {
    return value.isBool() ? name + (value.toBool() ? " on" : " off")
                          : name + ' ' + value.toString();
}

bool isNo(const QJsonValue &value) {
    // Going through QVariant makes the boolean false and the word "false" the same.
    const QString text = value.toVariant().toString();
    return text == "false" || text == "off" || text == "no";
}

/// The parts of nested objects, each with all its names: {"start": {"date": …}} is "start date".
QJsonObject flat(const QJsonObject &object) {
    QJsonObject fields;
    for (auto one = object.begin(); one != object.end(); ++one) {
        if (!one->isObject())
            fields[one.key()] = *one;
        // For a plain value toObject() is empty, so the loop below adds nothing to what was just
        // stored.
        const QJsonObject inner = flat(one->toObject());
        for (auto part = inner.begin(); part != inner.end(); ++part)
            fields[one.key() + ' ' + part.key()] = *part;
    }
    return fields;
}

/// What else a model has said by the tool's name: "set" of "set_timer".
QString besides(const QString &name, const QString &tool) {
    // Empty if the name says no more than the tool's own does, which fit() and choose() rely on.
    QStringList words = ToolWords::split(name);
    for (const QString &word : ToolWords::split(tool))
        words.removeAll(word);
    return words.join(' ');
}

bool isText(const ToolParameter &parameter) {
    return parameter.schema == textSchema && !parameter.isTime;
}

/// Whether the value may be the parameter's.
bool suits(const QJsonValue &value, const ToolParameter &parameter) {
    const QString text = value.toVariant().toString().trimmed();
    // Only the first sign is checked, so "10%" and "3 days" pass and are left for ToolArgs to
    // read. The test for an empty text must come before text[0].
    if (parameter.schema == integerSchema)
        return !text.isEmpty() && (text[0].isDigit() || text[0] == u'-' || text[0] == u'+');
    const QStringList choices = choicesOf(parameter);
    return choices.isEmpty() || choices.contains(text) || meant(ToolWords::split(text), choices);
}

/// "duration minutes" are no seconds.
bool isInOtherUnit(const QString &field, const ToolParameter &parameter) {
    // For a parameter called "seconds" the unit is 1, and "minutes" in the field's name gives 60,
    // so they differ. Words that are no unit take the parameter's own and don't count. The field
    // then stays in left, and ToolArgs::seconds() reads it in its own unit.
    const auto unit = DurationWords::unitSeconds(QString(parameter.name));
    return unit && std::ranges::any_of(ToolWords::split(field), [&](const QString &word) {
               return DurationWords::unitSeconds(word).value_or(*unit) != unit;
           });
}

/// The call's fields, which find their parameters one after the other.
struct Fields {
    // Only a reference, so the tool must outlive this object.
    const BrainTool &tool;
    const WordsOfText own; ///< the user's
    QJsonObject left;
    QJsonObject known = {};

    QString textOf(const ToolParameter &parameter) const {
        return known.value(parameter.name).toString();
    }
    /// Whoever says a thing twice, or in parts, says it once: {"artist": …, "song": …}
    void give(const ToolParameter &parameter, const QString &field) {
        // The field leaves left in any case. A value for a taken parameter is dropped if the text
        // there contains it, else goes to a free text, and else is added behind: "jazz" and then
        // "piano" make "jazz piano".
        const QString before = textOf(parameter);
        const QJsonValue value = left.take(field);
        if (!known.contains(parameter.name))
            known[parameter.name] = value;
        else if (!before.contains(value.toString()) && !giveFree(value))
            known[parameter.name] = before + ' ' + value.toString();
    }
    /// To the first text that the call hasn't named
    bool giveFree(const QJsonValue &value) {
        // Parameters are tried in the tool's own order, so reordering them changes where such a
        // value lands.
        const auto free = std::ranges::find_if(tool.parameters, [&](const ToolParameter &one) {
            return isText(one) && !known.contains(one.name);
        });
        if (free != tool.parameters.end())
            known[free->name] = value;
        return free != tool.parameters.end();
    }

    /// How long before an event the user is to be told
    bool isNotice(const QString &field) const {
        static const QRegularExpression number(R"(\A\d)");
        // The value must begin with a digit; a text such as "call the office" is something to be
        // reminded of and no notice.
        return ToolWords::isOfNotice(field) && left[field].toVariant().toString().contains(number);
    }

    /// From 0 to 1. A value without a name has its place, and one with that of the tool is what it
    /// needs most: {"note": "Guests"}.
    double fit(const QString &field, const ToolParameter &parameter) const {
        // A parameter that has its value is open only to one more string for a text, which give()
        // then joins or places elsewhere. Times, notices and lengths in another unit always get 0
        // and are left to ToolArgs.
        const bool isKnown = known.contains(parameter.name);
        if (parameter.isTime || isNotice(field) || !suits(left[field], parameter) ||
            isInOtherUnit(field, parameter) ||
            (isKnown && !(isText(parameter) && left[field].isString())))
            return 0;
        const QStringList words = ToolWords::split(field);
        if (!isKnown && parameter.isRequired && isText(parameter) &&
            (besides(field, tool.name).isEmpty() ||
             ToolWords::isThing(field, ToolWords::split(tool.name).last())))
            return 1;
        // A name that starts with a digit is a place in a list. It fits every open parameter that
        // suits with 1, and as giveByName() keeps the first of equals, "0" goes to the earliest of
        // them.
        return !field.isEmpty() && field.front().isDigit()
                   ? !isKnown
                   : ToolWords::likeness(words, ToolWords::split(parameter.name)) -
                         0.01 * double(words.size()); // "new title" is another one than "title"
    }
    /// What fits best finds its place first.
    void giveByName() {
        // Exact names go first, so that no merely similar field can take a parameter which the
        // call names itself.
        for (const ToolParameter &parameter : tool.parameters)
            if (left.contains(parameter.name))
                give(parameter, parameter.name);
        // Fits are worked out anew after each field, as a parameter that has just been filled
        // changes them. Each round takes one field out of left, so the loop ends.
        while (true) {
            double best = leastLikeness;
            std::pair<QString, const ToolParameter *> next;
            for (const QString &field : left.keys())
                for (const ToolParameter &parameter : tool.parameters)
                    if (const double fits = fit(field, parameter); fits > best) {
                        best = fits;
                        next = {field, &parameter};
                    }
            if (!next.second)
                return;
            give(*next.second, next.first);
        }
    }
    /// A choice may be said in several fields, or by the tool's name: "set_timer".
    void choose(const ToolParameter &parameter, const QString &said) {
        const QStringList choices = choicesOf(parameter);
        const QString value = textOf(parameter);
        if (choices.isEmpty() || choices.contains(value))
            return;
        const auto take = [&](const QString &words) {
            const auto choice = meant(ToolWords::split(words), choices);
            if (choice)
                known[parameter.name] = choices[*choice];
            return choice.has_value();
        };
        // If the value given means a choice, that is enough. An optional parameter without a value
        // is left alone rather than guessed from other fields.
        if (take(value) || (!parameter.isRequired && value.isEmpty()))
            return;
        for (const QString &field : left.keys()) {
            const auto meantByName = meant(ToolWords::split(field), choices);
            // A refused choice is turned into its opposite: {"mute": false} gives "unmute", but
            // only if the tool has that choice.
            const QString opposite = // {"mute": false}
                meantByName && isNo(left[field]) ? "un" + choices[*meantByName] : QString();
            if (choices.contains(opposite)) {
                known[parameter.name] = opposite;
                return void(left.remove(field));
            }
            // Here the field's name alone makes the choice, so its text is still needed: "add" is
            // chosen and "rice" goes to the first free text. This has to come before the next
            // test, which uses up the value as well.
            if (left[field].isString() && take(value + ' ' + field)) // {"add": "rice"}
                return void(giveFree(left.take(field)));
            if (take(value + ' ' + wordsOf(field, left[field])))
                return void(left.remove(field));
        }
        for (const QString &field : left.keys()) // {"setting": "dark_mode", "value": "on"}
            for (const QString &other : left.keys())
                if (field < other &&
                    take(wordsOf(field, left[field]) + ' ' + wordsOf(other, left[other]))) {
                    left.remove(field);
                    return void(left.remove(other));
                }
        // The last resort is what the model's name for the tool says besides the tool's own. If
        // that means no choice either, the value stays as it was.
        take(said);
    }
    /// What else can {"genre": "jazz"} be for music? And what isn't needed is in the user's words.
    void fill(const ToolParameter &parameter) {
        // A lone number is taken only if the parameter's name is no unit, as lengths are left to
        // ToolArgs::seconds().
        if (parameter.schema == integerSchema && !known.contains(parameter.name) &&
            !DurationWords::unitSeconds(QString(parameter.name)) && left.size() == 1 &&
            !isNotice(left.begin().key()) && suits(*left.begin(), parameter)) // {"amount": 33}
            return give(parameter, left.begin().key());
        // An optional text that has a description is never filled by guess.
        if (!isText(parameter) || known.contains(parameter.name) ||
            (!parameter.isRequired && !parameter.description.isEmpty()))
            return;
        const bool isTitle = QString(parameter.name) == "title"; // and no list of things
        for (const QString &field : left.keys()) {
            if (isTitle && left[field].isArray())
                continue;
            const QString text = left[field].isArray()
                                     ? left[field].toVariant().toStringList().join('\n')
                                     : left[field].toString();
            // A guess must stand in the user's own words, and lengths and units are kept out so
            // that ToolArgs can still read them.
            const bool isSaid = !text.isEmpty() && own.hold(text) &&
                                !DurationParser::seconds(text) && !DurationWords::unitSeconds(text);
            // A required text also takes the only field left, even if the user never said it.
            // give() shrinks left, so this may become true during the loop, which walks over a
            // copy of the keys.
            if (isSaid || (parameter.isRequired && !text.isEmpty() && left.size() == 1))
                give(parameter, field);
        }
    }
};

} // namespace

// Returns a pointer into the list, which must therefore outlive it, or null if no tool is close
// enough or two are equally close.
const BrainTool *find(const QString &name, const QList<BrainTool> &tools, const QString &action) {
    if (const auto tool = std::ranges::find(tools, name, &BrainTool::name); tool != tools.end())
        return &*tool;
    const BrainTool *likeliest = nullptr;
    double best = leastLikeness;
    for (const BrainTool &tool : tools) {
        const QStringList said = ToolWords::split(name), called = ToolWords::split(tool.name);
        double likeness = ToolWords::likeness(said, called);
        // What the name says beyond the tool's, together with the action, may be one of the tool's
        // choices.
        const QStringList rest = ToolWords::split(besides(name, tool.name) + ' ' + action);
        const auto isChoice = [&](const ToolParameter &parameter) {
            return meant(rest, choicesOf(parameter)).has_value();
        };
        // Such a choice adds 0.2, so a likeness of 0.4 rises to 0.6 and passes the 0.55 needed.
        // Without one, a name that tells of another action rules the tool out.
        if (std::ranges::any_of(tool.parameters, isChoice)) // "remove_from_note" changes one
            likeness += 0.2;
        else if (ToolWords::tellOther(said, called))
            continue;
        if (likeness == best)
            likeliest = nullptr;
        if (likeness <= best)
            continue;
        best = likeness;
        likeliest = &tool;
    }
    return likeliest;
}

ToolArgs arguments(const ToolCall &call, const BrainTool &tool, const QDateTime &now,
                   const QString &request) {
    QStringList names, texts;
    for (const ToolParameter &parameter : tool.parameters) {
        names += parameter.name;
        // These names keep ToolArgs from looking for times and lengths in free text; parameters
        // with choices are among them too.
        if (!parameter.isTime && parameter.schema != integerSchema)
            texts += parameter.name;
    }
    Fields fields{tool, WordsOfText(request), flat(Json::object(call.argumentsJSON))};
    // What says a time is for no other parameter.
    QJsonObject times;
    // Taken out before any matching, or a field like "start date" could end up in a text.
    // Parameters named exactly stay, and a tool without a time parameter keeps all its fields in
    // the matching.
    if (std::ranges::any_of(tool.parameters, &ToolParameter::isTime))
        for (const QString &field : fields.left.keys())
            if (!names.contains(field) && ToolArgs(fields.left, now).isOfTime(field))
                times[field] = fields.left.take(field);
    // The order matters: sure names first, then choices, which may use up fields left over, and
    // guesses only from what remains.
    fields.giveByName();
    for (const ToolParameter &parameter : tool.parameters)
        fields.choose(parameter, besides(call.name, tool.name));
    for (const ToolParameter &parameter : tool.parameters)
        fields.fill(parameter);
    // giveByName() has taken every field with a parameter's name and times holds none, so insert()
    // overwrites no value here.
    for (const QJsonObject &others : {fields.left, times})
        for (auto other = others.begin(); other != others.end(); ++other)
            fields.known.insert(other.key(), other.value());
    return ToolArgs(fields.known, now, texts, request);
}

} // namespace vebo::ToolFitting
