# The libraries' headers that nearly every file needs, compiled once: that halves the time for a file. None of the
# project's own are among them, so that no change of ours compiles everything again.

set(PRELUDE_game <algorithm> <array> <cmath> <functional> <map> <memory> <optional> <set> <string> <string_view>
    <unordered_map> <vector> <json/value.h>)
set(PRELUDE_tests ${PRELUDE_game} <filesystem> <fstream> <thread> <gtest/gtest.h>)

if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    # CMake would name the list's file as well, by a path that no other checkout has.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
endif()

# use_prelude(TARGET game|tests)
function(use_prelude target kind)
    set(prelude prelude_${kind})
    if(NOT TARGET ${prelude})
        set(source ${CMAKE_BINARY_DIR}/prelude.cpp)
        file(CONFIGURE OUTPUT ${source} CONTENT "")
        add_library(${prelude} OBJECT ${source})
        target_link_libraries(${prelude} PRIVATE lorvel_headers $<$<STREQUAL:${kind},tests>:GTest::gtest>)
        target_precompile_headers(${prelude} PRIVATE ${PRELUDE_${kind}})
        # A compiled header names the folder that it was made in: it is never taken from the cache, and the cache
        # knows it by its list alone.
        set_target_properties(${prelude} PROPERTIES CXX_COMPILER_LAUNCHER "")
        file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${prelude}.dir/cmake_pch.hxx.pch.sum
            CONTENT "${PRELUDE_${kind}}")
    endif()
    target_precompile_headers(${target} REUSE_FROM ${prelude})
endfunction()
