# How a folder becomes a build target.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -g1 -pthread "SHELL:-Xclang -fno-pch-timestamp")
# Failures, faults and debuggers name files from the root: the compiler's cache serves all checkouts.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/= -ffile-prefix-map=../../= -fdebug-compilation-dir=.)
add_link_options(-fuse-ld=mold -pthread -Wl,--as-needed)
if(FLAVOUR STREQUAL "fast")
    add_compile_options(-O2 -DNDEBUG)
elseif(FLAVOUR STREQUAL "debug")
    add_compile_options(-O0 -g)
elseif(FLAVOUR STREQUAL "address")
    add_compile_options(-O0 -fsanitize=address,undefined -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=address,undefined)
elseif(FLAVOUR STREQUAL "thread")
    add_compile_options(-O1 -fsanitize=thread)
    add_link_options(-fsanitize=thread)
else()
    add_compile_options(-O1)
endif()

find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
include(GoogleTest)
enable_testing()

file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/Nothing.cpp CONTENT "")

# A precompiled header holds the path of its checkout, so it stays out of the compiler's cache. What is compiled with it is
# cached under the ".sum" beside it, which is the same in every checkout.
function(precompiled name)
    add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/Nothing.cpp)
    target_precompile_headers(${name} PRIVATE <Precompiled.h> ${ARGN})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
    file(SHA256 ${CMAKE_SOURCE_DIR}/cmake/Precompiled.h sum)
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT "${sum} ${ARGN} ${GTest_VERSION}")
endfunction()

# CMake's own REUSE_FROM would put the checkout's path on the command line, where the cache cannot shorten it.
function(use_precompiled target name)
    set(header ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch)
    target_compile_options(${target} PRIVATE "SHELL:-Xclang -include-pch -Xclang \"${header}\"")
    get_target_property(sources ${target} SOURCES)
    set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${header})
    add_dependencies(${target} ${name})
endfunction()

set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS cmake/Precompiled.h)
precompiled(precompiled)
precompiled(precompiled-for-tests <gtest/gtest.h> <gmock/gmock.h>)
target_link_libraries(precompiled-for-tests PRIVATE GTest::gmock)

# The tests of all rooms in these folders.
add_custom_target(app-tests)
add_custom_target(games-tests)

# Makes a library of these sources, which sees the headers in its folder and those of the rooms it uses, and no others.
function(library name folder sources uses packages)
    file(RELATIVE_PATH place ${CMAKE_SOURCE_DIR} ${folder})
    set(view ${CMAKE_BINARY_DIR}/rooms/${name})
    get_filename_component(above ${view}/${place} DIRECTORY)
    file(MAKE_DIRECTORY ${above})
    file(CREATE_LINK ${folder} ${view}/${place} SYMBOLIC)

    add_library(${name} STATIC ${sources} ${CMAKE_BINARY_DIR}/Nothing.cpp)
    target_include_directories(${name} PUBLIC ${view})
    target_link_libraries(${name} PUBLIC ${uses})
    use_precompiled(${name} precompiled)
    if(packages)
        pkg_check_modules(${name}_packages REQUIRED QUIET ${packages})
        target_include_directories(${name} SYSTEM PRIVATE ${${name}_packages_INCLUDE_DIRS})
        target_link_libraries(${name} PRIVATE ${${name}_packages_LINK_LIBRARIES})
    endif()
endfunction()

# part(FOLDER USES folders… PACKAGES pkg-config names…)
# A folder of a large room as a library of its own, ROOM-FOLDER, so that arrows run one way inside the room too. Call it before
# room(), which leaves these sources out and tests them with its own.
function(part folder)
    cmake_parse_arguments(PART "" "" "USES;PACKAGES" ${ARGN})
    get_filename_component(room ${CMAKE_CURRENT_SOURCE_DIR} NAME)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "Test\\.cpp$")
    list(TRANSFORM PART_USES PREPEND ${room}-)
    library(${room}-${folder} ${CMAKE_CURRENT_SOURCE_DIR}/${folder} "${sources}" "${PART_USES}" "${PART_PACKAGES}")
    set_property(DIRECTORY APPEND PROPERTY parts ${room}-${folder})
    set_property(DIRECTORY APPEND PROPERTY parts_sources ${sources})
endfunction()

# room(NAME USES rooms… PACKAGES pkg-config names… TESTS_USE rooms… MORE_TESTS sources…)
# Makes a library of all sources in and below this folder, a program NAME of its main.cpp, and NAME-tests of its *Test.cpp.
# A room sees the headers of those it uses and no others, so an include against the arrows does not compile.
# What lies in its testing/ is no part of it: that is NAME-testing, which tests get with the room and tools ask for by name.
function(room name)
    cmake_parse_arguments(ROOM "" "" "USES;PACKAGES;TESTS_USE;MORE_TESTS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    list(FILTER tests EXCLUDE REGEX "SanitizedTest\\.cpp$")
    list(APPEND tests ${ROOM_MORE_TESTS})
    list(FILTER sources EXCLUDE REGEX "(Test|/main)\\.cpp$")
    file(GLOB_RECURSE helpers testing/*.cpp)
    list(FILTER helpers EXCLUDE REGEX "Test\\.cpp$")
    list(REMOVE_ITEM sources "" ${helpers})

    get_directory_property(parts parts)
    get_directory_property(parts_sources parts_sources)
    list(REMOVE_ITEM sources "" ${parts_sources})
    library(${name} ${CMAKE_CURRENT_SOURCE_DIR} "${sources}" "${ROOM_USES}" "${ROOM_PACKAGES}")
    target_link_libraries(${name} PRIVATE ${parts}) # whoever uses the room sees all of it by its own view

    list(TRANSFORM ROOM_USES REPLACE "-testing$" "")
    list(TRANSFORM ROOM_USES APPEND -testing)
    list(TRANSFORM ROOM_TESTS_USE APPEND -testing)
    if(helpers)
        add_library(${name}-testing STATIC ${helpers})
        target_link_libraries(${name}-testing PUBLIC ${name} ${ROOM_USES} ${ROOM_TESTS_USE} GTest::gmock)
        use_precompiled(${name}-testing precompiled-for-tests)
    else()
        add_library(${name}-testing INTERFACE)
        target_link_libraries(${name}-testing INTERFACE ${name} ${ROOM_USES})
    endif()

    if(EXISTS ${CMAKE_CURRENT_SOURCE_DIR}/main.cpp)
        add_executable(${name}-program main.cpp)
        set_target_properties(${name}-program PROPERTIES OUTPUT_NAME ${name})
        target_link_libraries(${name}-program PRIVATE ${name})
        use_precompiled(${name}-program precompiled)
    endif()

    if(tests)
        add_executable(${name}-tests ${tests})
        target_link_libraries(${name}-tests PRIVATE ${name}-testing ${ROOM_TESTS_USE} GTest::gmock GTest::gtest_main)
        use_precompiled(${name}-tests precompiled-for-tests)
        add_to_tests(${name} ${name}-tests)
    endif()
endfunction()

# game(NAME …): the room of a game, with the arguments of room(). Its Games.cpp defines NAME::Games().
# Also makes NAME-viewer, which opens this game and builds no other. One that uses `shared` gets the test of leaving.
function(game name)
    if(shared IN_LIST ARGN)
        configure_file(${CMAKE_SOURCE_DIR}/cmake/LeavingTest.cpp.in LeavingTest.cpp @ONLY)
        set(leaving MORE_TESTS ${CMAKE_CURRENT_BINARY_DIR}/LeavingTest.cpp)
    endif()
    room(${name} USES kit ${ARGN} ${leaving})
    configure_file(${CMAKE_SOURCE_DIR}/cmake/GameViewer.cpp.in Viewer.cpp @ONLY)
    add_executable(${name}-viewer ${CMAKE_CURRENT_BINARY_DIR}/Viewer.cpp)
    target_link_libraries(${name}-viewer PRIVATE ${name} viewer)
    use_precompiled(${name}-viewer precompiled)
endfunction()

# Lists a program's tests under its room, and under "app" or "games" if the room lies there.
function(add_to_tests name target)
    file(RELATIVE_PATH place ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    set(prefix ${name}.)
    if(place MATCHES "^(app|games)/")
        add_dependencies(${CMAKE_MATCH_1}-tests ${target})
        set(prefix ${CMAKE_MATCH_1}/${name}.)
    endif()
    gtest_discover_tests(${target} TEST_PREFIX ${prefix} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES)
endfunction()

# sanitized_tests(ROOM address|thread sources…)
# Builds the room's *SanitizedTest.cpp that are listed, and the sources that they are about, under a sanitizer.
function(sanitized_tests name sanitizer)
    set(target ${name}-${sanitizer}-tests)
    add_executable(${target} ${ARGN})
    target_link_libraries(${target} PRIVATE ${name}-testing GTest::gmock GTest::gtest_main)
    target_compile_options(${target} PRIVATE "SHELL:-include \"${CMAKE_SOURCE_DIR}/cmake/Precompiled.h\"")
    target_include_directories(${target} SYSTEM PRIVATE ${${name}_packages_INCLUDE_DIRS})
    if(NOT FLAVOUR MATCHES "address|thread") # those are for the whole house
        target_compile_options(${target} PRIVATE -O0 -fsanitize=${sanitizer})
        target_link_options(${target} PRIVATE -fsanitize=${sanitizer})
    endif()
    add_dependencies(${name}-tests ${target})
    add_to_tests(${name} ${target})
endfunction()
