// Read once for each library instead of once for each file.
#include <QtCore/QtCore>

#include <coroutine>
#include <expected>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <variant>
#include <vector>
