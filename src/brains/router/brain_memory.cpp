#include "brains/router/brain_memory.h"

#include <QJsonArray>

#include "base/characters.h"
#include "base/json_values.h"
#include "base/vebo_files.h"

namespace vebo {

namespace {

std::optional<BrainMemory> read(const QJsonObject &json) {
    BrainMemory memory;
    if (json.contains("focusAgent") && !readJson(json["focusAgent"], memory.focusAgent.emplace()))
        return std::nullopt;
    if (json["focusProject"].isString())
        memory.focusProject = json["focusProject"].toString();
    for (const QJsonValue &one : json["exchanges"].toArray()) {
        Exchange &exchange = memory.exchanges.emplaceBack();
        exchange.date = VeboFiles::toDate(one["date"].toString());
        if (!readJson(one["said"], exchange.said) || !readJson(one["did"], exchange.did) ||
            !exchange.date.isValid())
            return std::nullopt;
    }
    const QJsonObject tasks = json["lastTaskByProject"].toObject();
    for (auto task = tasks.begin(); task != tasks.end(); ++task)
        memory.lastTaskByProject[task.key()] = task.value().toString();
    return json["exchanges"].isArray() ? std::optional(memory) : std::nullopt;
}

} // namespace

BrainMemory BrainMemory::load(const QString &path) {
    const auto file = VeboFiles::load(path);
    if (!file)
        return {};
    auto memory = read(file->object());
    if (!memory)
        VeboFiles::setAside(path);
    return std::move(memory).value_or(BrainMemory());
}

void BrainMemory::save(const QString &path) const {
    QJsonArray list;
    for (const Exchange &one : exchanges)
        list.append(QJsonObject{
            {"said", one.said}, {"did", one.did}, {"date", VeboFiles::fromDate(one.date)}});
    QJsonObject tasks;
    for (auto task = lastTaskByProject.begin(); task != lastTaskByProject.end(); ++task)
        tasks[task.key()] = *task;
    QJsonObject json{{"exchanges", list}, {"lastTaskByProject", tasks}};
    if (focusAgent)
        json["focusAgent"] = enumName(*focusAgent);
    if (focusProject)
        json["focusProject"] = *focusProject;
    // A failure is logged there; the next change is saved with this one.
    (void)VeboFiles::save(QJsonDocument(json), path);
}

void BrainMemory::record(const Exchange &exchange, const WorkedOn &about) {
    constexpr qsizetype mostExchanges = 20;
    exchanges.append(exchange);
    exchanges = exchanges.last(std::min(exchanges.size(), mostExchanges));
    if (about.agent)
        focusAgent = about.agent;
    if (!about.project)
        return;
    focusProject = about.project;
    if (about.task)
        lastTaskByProject[*about.project] = firstCharacters(*about.task, 120);
}

} // namespace vebo
