# Warnings, sanitizers, and what makes a rebuild quick.

if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 12)
    message(FATAL_ERROR "This needs g++ 12 or later. Where it is installed beside an older one: CXX=g++-12 ./run.sh")
endif()

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
if(MARRAM_WERROR AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)  # what newer ones find new should stop nobody
    add_compile_options(-Werror)
endif()

# g++ 12 reports overlapping copies inside std::string's own code when it optimises.
add_compile_options($<$<CXX_COMPILER_ID:GNU>:-Wno-restrict>)

# It takes the files of a batch for headers, which should have no private types.
add_compile_options($<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)

# g++ 16 warns of strings in variants that hold none.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_GREATER_EQUAL 16)
    add_compile_options(-Wno-maybe-uninitialized)
endif()

# The tests spend their time in the engine, which seldom changes; the game's own code should compile at once.
if(MARRAM_TESTS OR MARRAM_PLAYS)
    add_compile_options(-g1)
    add_compile_definitions(_GLIBCXX_ASSERTIONS)
    set(ENGINE_OPTIMISATION -O1)
endif()
if(MARRAM_PLAYS AND NOT MARRAM_TESTS)
    add_compile_options(-O1)
endif()
if(MARRAM_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)

    # The checks bring millions of addresses, which a movable program would have to set right at every start.
    add_compile_options(-fno-pie)
    add_link_options(-no-pie)
endif()

# Paths are made relative, so that several checkouts share one cache.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1
        CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
    add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/= $<$<CXX_COMPILER_ID:GNU>:-fpch-preprocess>)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(COMMON_HEADERS
    <algorithm> <array> <chrono> <cmath> <coroutine> <filesystem> <functional> <map> <memory> <optional> <ranges>
    <set> <span> <sstream> <string> <string_view> <unordered_map> <variant> <vector>
    <engine/base/Log.h> <engine/base/Strings.h> <engine/data/Class.h> <engine/scene/Component.h> <engine/scene/Object.h>)
