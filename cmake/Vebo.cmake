# How every folder of the source tree is built: one static library, one program with its tests.

find_program(CCACHE ccache)
if(CCACHE)
  # Precompiled headers are cached only with these liberties.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

# moc stumbles over the standard library's headers, and needs none of them.
list(FILTER CMAKE_CXX_IMPLICIT_INCLUDE_DIRECTORIES EXCLUDE REGEX "/c\\+\\+/")

# The large headers are read once for all tests, once for the views, and once for all else. They are
# named here and not in a header, whose path would keep work trees from sharing the compiler's cache.
function(vebo_precompile target)
  set(common <QtCore/QtCore> <coroutine> <expected> <functional> <map> <memory> <optional> <ranges>
    <span> <utility> <variant> <vector>)
  if(target STREQUAL vebo_base)
    target_precompile_headers(${target} PRIVATE ${common})
  elseif(target STREQUAL vebo_testing)
    target_precompile_headers(${target} PRIVATE ${common} <gmock/gmock.h> <gtest/gtest.h>)
  elseif(target STREQUAL vebo_ui)
    target_precompile_headers(${target} PRIVATE ${common} <QPainter> <QPainterPath> <QQmlEngine>
      <QQuickPaintedItem> <QQuickWindow>)
  elseif(target STREQUAL vebo_assistant)
    target_precompile_headers(${target} PRIVATE ${common} <assistant/services.h>)
  elseif(target STREQUAL assistant-tests)
    target_precompile_headers(${target} PRIVATE ${common} <assistant/tests/assistant_fixture.h>)
  elseif(target STREQUAL assistant-desktop-tests)
    target_precompile_headers(${target} REUSE_FROM assistant-tests)
  elseif(target MATCHES -tests$)
    target_precompile_headers(${target} REUSE_FROM vebo_testing)
  else()
    target_precompile_headers(${target} REUSE_FROM vebo_base)
  endif()
endfunction()

# What every start of Vebo waits for, also in tests.
set(VEBO_ALWAYS_FAST COMPILE_OPTIONS -O2 SKIP_PRECOMPILE_HEADERS ON)

function(vebo_compile_options target)
  target_compile_options(${target} PRIVATE -Wall -Wextra -Werror -Wshadow -Wnon-virtual-dtor
    -Wno-missing-field-initializers -Wno-missing-designated-field-initializers -Xclang -fno-pch-timestamp)
  target_compile_definitions(${target} PRIVATE QT_NO_KEYWORDS QT_NO_CAST_FROM_BYTEARRAY
    QT_NO_FOREACH QT_NO_NARROWING_CONVERSIONS_IN_CONNECT)
  vebo_precompile(${target})
endfunction()

# For what has a Q_OBJECT. moc needs only headers, so a target need not wait for those that it uses.
function(vebo_moc target)
  set_target_properties(${target} PROPERTIES AUTOMOC ON AUTOGEN_ORIGIN_DEPENDS OFF)
endfunction()

# vebo_library(base LIBRARIES Qt6::Core …) makes the target vebo_base of all C++ files in this folder and
# those below it. What belongs to programs is left out: tests/, benchmarks/, files called …_main.cpp, and
# the folders named after PROGRAMS.
function(vebo_library name)
  cmake_parse_arguments(PARSE_ARGV 1 ARG "" "" "PROGRAMS;LIBRARIES")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.cpp *.h)
  foreach(folder tests benchmarks ${ARG_PROGRAMS})
    list(FILTER sources EXCLUDE REGEX "^${folder}/")
  endforeach()
  list(FILTER sources EXCLUDE REGEX "_main\\.cpp$")
  add_library(vebo_${name} STATIC ${sources})
  target_include_directories(vebo_${name} PUBLIC ${PROJECT_SOURCE_DIR}/src)
  target_link_libraries(vebo_${name} PUBLIC ${ARG_LIBRARIES})
  vebo_compile_options(vebo_${name})
  vebo_moc(vebo_${name})
endfunction()

# vebo_program(vebo-bench SOURCES benchmarks/*.cpp LIBRARIES …) can be started with ./run vebo-bench.
function(vebo_program name)
  cmake_parse_arguments(PARSE_ARGV 1 ARG "" "" "SOURCES;LIBRARIES")
  file(GLOB sources CONFIGURE_DEPENDS ${ARG_SOURCES})
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/src)
  target_link_libraries(${name} PRIVATE ${ARG_LIBRARIES})
  vebo_compile_options(${name})
  if(name MATCHES -bench$)
    add_dependencies(benchmarks ${name})
  endif()
endfunction()
add_custom_target(benchmarks)

# vebo_tests(base [LIBRARIES …]) tests the library vebo_base with tests/*_test.cpp. To ctest they are one
# test: a process for each would take longer to start than to run.
# vebo_tests(agents SIDE_BY_SIDE) runs those of a slow one in a few processes.
# vebo_tests(base DESKTOP) runs those in tests/desktop/ in a private desktop, for what needs a real one.
function(vebo_tests name)
  cmake_parse_arguments(PARSE_ARGV 1 ARG "DESKTOP;SIDE_BY_SIDE" "" "LIBRARIES")
  set(program ${name}-tests)
  set(sources tests/*_test.cpp)
  if(ARG_DESKTOP)
    set(program ${name}-desktop-tests)
    set(sources tests/desktop/*_test.cpp)
  endif()
  if(TARGET vebo_model) # not yet for the folders below it
    list(APPEND sources ${PROJECT_SOURCE_DIR}/src/model/tests/new_user.cpp)
  endif()
  vebo_program(${program} SOURCES ${sources} LIBRARIES vebo_${name} vebo_testing ${ARG_LIBRARIES})
  if(ARG_DESKTOP)
    add_test(NAME ${program}
             COMMAND ${PROJECT_SOURCE_DIR}/src/testing/with-desktop $<TARGET_FILE:${program}>)
    # Alone, as they listen to sound while it plays.
    set_tests_properties(${program} PROPERTIES RUN_SERIAL ON)
  elseif(ARG_SIDE_BY_SIDE)
    add_test(NAME ${program}
             COMMAND ${PROJECT_SOURCE_DIR}/src/testing/side-by-side $<TARGET_FILE:${program}>)
    set_tests_properties(${program} PROPERTIES PROCESSORS 4)
  else()
    add_test(NAME ${program} COMMAND ${program})
  endif()
  set_tests_properties(${program} PROPERTIES TIMEOUT 900)
endfunction()
