# code_folder(name FOLDER... [LINK library...]): makes one object library of all sources below these folders. With a static library, the
# linker would drop components that only scene data names.
function(code_folder name)
    cmake_parse_arguments(arg "" "" "LINK" ${ARGN})
    set(sources)
    foreach(folder ${arg_UNPARSED_ARGUMENTS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${folder}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    if(NOT sources)
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${arg_LINK})
        return()
    endif()
    add_library(${name} OBJECT ${sources})
    target_link_libraries(${name} PUBLIC ${arg_LINK})
endfunction()

# test_folder(name [PROGRAM name] [LINK library...]): makes one program of a folder's tests, each of which runs in its own process. A folder
# can be built into several programs, whose names then precede those of the tests.
include(GoogleTest)
function(test_folder name)
    cmake_parse_arguments(arg "" "PROGRAM" "LINK" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${name}/*.cpp)
    if(sources)
        string(REPLACE / _ name ${name})
        set(prefix "")
        if(arg_PROGRAM)
            set(name ${arg_PROGRAM})
            set(prefix TEST_PREFIX ${name}.)
        endif()
        add_executable(${name}_tests ${sources})
        target_link_libraries(${name}_tests PRIVATE ${arg_LINK} PkgConfig::GTEST -lgtest_main)
        gtest_discover_tests(${name}_tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 ${prefix}
            PROPERTIES TIMEOUT 120 ENVIRONMENT LANG=C.UTF-8 ENVIRONMENT_MODIFICATION LANGUAGE=unset:)  # tests expect English
    endif()
endfunction()

# fuzzed(PATTERN...): under the sanitizers, these sources tell libFuzzer which of their branches an input has taken (tests/fuzz). Only
# readers of outside data do, because it scans all counters after each input. Comparisons aren't traced: that would cost a quarter of the
# speed, and the odd numbers that it would find are tried anyway.
function(fuzzed)
    if(SANITIZE)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${ARGN})
        set_property(SOURCE ${sources} APPEND PROPERTY COMPILE_OPTIONS -fsanitize-coverage=inline-8bit-counters,pc-table)
    endif()
endfunction()
