/*
 * Feeds the diff page: a refresh turns each diff line of the jobs state into a map of text,
 * colours and header mark, and replaces the whole list.
 */
#pragma once

#include "base/case_table.h"
#include "base/observable.h"
#include "model/state/jobs_state.h"
#include "ui/kit/colors.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The page with the changes of a job.
class DiffViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QVariantList, lines, setLines, {})

private:
    static QVariantMap contentOf(const DiffLine &line) {
        using enum DiffLine::Kind;
        // Built once, at the first line. A new kind of line needs its pair of text colour and
        // background here.
        static const CaseTable<DiffLine::Kind, std::pair<QColor, QColor>> colors({
            {header, {Colors::white(0.85), Qt::transparent}},
            {hunk, {Colors::white(0.45), Qt::transparent}},
            {added, {QColor(126, 226, 168), faint(Colors::green)}},
            {removed, {QColor(255, 138, 138), faint(Colors::red)}},
            {context, {Colors::white(0.6), Qt::transparent}},
        });
        constexpr qsizetype longestLine = 2000; // the rest of a longer one says nothing to a reader
        const auto &[color, background] = colors[line.kind];
        const QString text =
            line.text.size() > longestLine ? line.text.first(longestLine) + "…" : line.text;
        // QML finds the values by these keys, so a key renamed here must be renamed there too. An
        // empty line is sent as a single space.
        return {{"text", text.isEmpty() ? " " : text},
                {"color", color},
                {"background", background},
                {"isHeader", line.kind == header}};
    }
    static QColor faint(QColor color) {
        // This is a copy, so Colors::green and Colors::red keep their own alpha.
        color.setAlphaF(0.08F);
        return color;
    }

    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override { setLines(toList(model().jobs().diffLines(), contentOf)); }
};

} // namespace vebo
