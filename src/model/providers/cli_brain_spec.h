#pragma once

#include <QMap>
#include <QStringList>

#include "base/text.h"
#include "model/providers/lane.h"

namespace vebo {

/// A command-line program that can answer as a brain: how to get it, call it and read it.
struct CLIBrainSpec {
    QString id;
    QString name;
    QString binary;
    QString installPage;
    Text login;                   ///< how to sign in, once
    QMap<Lane, QString> models;   ///< for the lanes that it serves
    QStringList arguments;        ///< "{prompt}" and "{model}" stand for those
    QString jsonAnswerKey;        ///< where the answer stands, for a program that prints JSON
    QStringList signedOutMarkers; ///< small letters; their presence means: sign in again
    QStringList limitMarkers;     ///< the same for a used-up quota
    Text quota;
    Text notice;
    bool offered = false; ///< to the user
};

} // namespace vebo
