#pragma once

#include <QObject>

#include "model/app_model.h"
#include "model/notch/notch_page.h"

namespace vebo {

/// What stands around the page of the open notch.
struct ExpandedContent {
    Q_GADGET
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString parentPage MEMBER parentPage)
    Q_PROPERTY(bool isWorking MEMBER isWorking)
    Q_PROPERTY(QString microphoneSymbol MEMBER microphoneSymbol)
    Q_PROPERTY(QString microphoneHint MEMBER microphoneHint)
    Q_PROPERTY(QString jobs MEMBER jobs)
    Q_PROPERTY(bool isOnJobs MEMBER isOnJobs)
    Q_PROPERTY(QString history MEMBER history)
    Q_PROPERTY(bool isOnHistory MEMBER isOnHistory)
    Q_PROPERTY(bool canStop MEMBER canStop)
    Q_PROPERTY(bool canOpenApp MEMBER canOpenApp)
    Q_PROPERTY(QString openApp MEMBER openApp)
    Q_PROPERTY(bool isFullAuto MEMBER isFullAuto)
    Q_PROPERTY(QString notice MEMBER notice)
    Q_PROPERTY(bool isError MEMBER isError)
    Q_PROPERTY(QString back MEMBER back)
    Q_PROPERTY(QString close MEMBER close)
    Q_PROPERTY(QString talk MEMBER talk)
    Q_PROPERTY(QString type MEMBER type)
    Q_PROPERTY(QString settings MEMBER settings)

public:
    QString title;
    QString parentPage; ///< empty for a page that has none
    bool isWorking = false;
    QString microphoneSymbol;
    QString microphoneHint;
    QString jobs;
    bool isOnJobs = false;
    QString history;
    bool isOnHistory = false;
    bool canStop = false; ///< the run on show
    bool canOpenApp = false;
    QString openApp;
    bool isFullAuto = false;
    bool isError = false; ///< the notice tells of one
    /// What is being heard, was done or is being said: the closed notch would write it under
    /// itself.
    QString notice;
    QString back, close, talk, type, settings; ///< for screen readers
};

ExpandedContent expandedContent(const AppModel &model);

std::optional<NotchPage> parentOf(NotchPage page);

} // namespace vebo
