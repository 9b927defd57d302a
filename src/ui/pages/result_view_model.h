/*
 * Shows the notch's toast as a notice and offers to copy the result or put it in place. refresh
 * takes a copy of the toast, and the getters read that copy, so they change only with a refresh.
 */
#pragma once

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The page with a text that Vebo has written.
class ResultViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString copyLabel READ copyLabel NOTIFY changed)
    Q_PROPERTY(QString replaceLabel READ replaceLabel NOTIFY changed)
    Q_PROPERTY(QString notice READ notice NOTIFY changed)
    Q_PROPERTY(bool isTrouble READ isTrouble NOTIFY changed)

public:
    using ViewModel::ViewModel;

    // Looked up at each read instead of stored, so the label follows the language once QML reads
    // it again.
    static QString copyLabel() { return localized("Copia", "Copy"); }
    static QString replaceLabel() { return localized("Sostituisci", "Replace"); }
    QString notice() const { return toast_.text; }
    bool isTrouble() const { return toast_.isError; }

    Q_INVOKABLE void copy() { ask(&NotchActions::copyResult); }
    Q_INVOKABLE void replace() { ask(&NotchActions::insertResult); }

private:
    ModelParts parts() const override { return {&model().notch()}; }
    void refresh() override { toast_ = model().notch().toast().value_or(Toast()); }

    Toast toast_;
};

} // namespace vebo
