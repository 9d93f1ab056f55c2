# One precompiled header of library headers only, and ccache that shares its hits between work trees.
#
# CMake's own precompiled headers lie in the build folder and so defeat the cache. This one lies at a fixed place,
# named after everything that went into it, and is made when the build is configured.
set(header ${CMAKE_SOURCE_DIR}/cmake/Precompiled.h)
set(cacheFolder $ENV{HOME}/.cache/vehicle-combat)

# Other compilers, and whoever builds without a home, as distributions do, read it as it is.
execute_process(COMMAND sh -c [[mkdir -p "${HOME:?}/.cache/vehicle-combat" && test -w "$HOME/.cache/vehicle-combat"]]
    RESULT_VARIABLE homeless ERROR_QUIET)
if(homeless OR NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    add_compile_options(-include ${header})
    return()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    get_filename_component(parent ${CMAKE_SOURCE_DIR} DIRECTORY)
    # Without CCACHE_DEPEND each miss is preprocessed first, which adds a third to a build from nothing. Without CCACHE_INODECACHE the
    # precompiled header is read anew for each source, which takes three times as long as all else of a hit.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${parent} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

string(TOUPPER ${CMAKE_BUILD_TYPE} config)
get_directory_property(options COMPILE_OPTIONS)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${config}}")
list(APPEND flags -std=c++20 ${options})

file(SHA256 ${header} headerHash)
execute_process(COMMAND dpkg-query -W libstdc++-12-dev nlohmann-json3-dev clang-19 OUTPUT_VARIABLE versions ERROR_QUIET)
# Instantiate here what the libraries' headers ask for, instead of again in every source: that halves the time to compile.
set(precompile -fpch-instantiate-templates -Xclang -fno-pch-timestamp)
string(SHA256 hash "${precompile} ${headerHash} ${CMAKE_CXX_COMPILER_VERSION} ${versions} ${flags}")
string(SUBSTRING ${hash} 0 16 hash)

set(precompiled ${cacheFolder}/libraries-${hash}.pch)
file(LOCK ${cacheFolder}/lock TIMEOUT 120)
# The compiler refuses it after an update of any library.
execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -verify-pch -x c++ ${precompiled} RESULT_VARIABLE unusable ERROR_QUIET)
if(unusable)
    message(STATUS "Precompiling library headers")
    configure_file(${header} ${cacheFolder}/libraries-${hash}.h COPYONLY)
    execute_process(
        COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${precompile}
                ${cacheFolder}/libraries-${hash}.h -o ${precompiled}.new
        COMMAND_ERROR_IS_FATAL ANY)
    file(RENAME ${precompiled}.new ${precompiled})
endif()
file(LOCK ${cacheFolder}/lock RELEASE)

add_compile_options(-include-pch ${precompiled} -Xclang -fno-pch-timestamp)
