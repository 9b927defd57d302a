#pragma once

#include "model/jobs/permission_request.h"

/// What Vebo says about the requests of agents.
namespace vebo::RequestLines {

/// The agent's request, put to the user as a question. Of several questions, it reads the one
/// with this index.
QString announcement(const QString &agent, const PermissionRequest &request, int questionIndex);

/// Whether all that matters of it can be read out. Else the user must look at it and press a
/// button: words only agree to what was heard.
bool canBeSaid(const PermissionRequest &request);

/// "Question 1 of 2: Which database? Options: 1, Postgres; 2, SQLite."
QString question(const PermissionRequest &request, int index);

/// Of another tool than the agent's own nobody knows all that it can do, yet the user may know it.
bool canConfirmForGood(const PermissionRequest &request);

/// Asks for the word or the button that the request needs.
QString askBack(const PermissionRequest &request, bool isForGood);

} // namespace vebo::RequestLines
