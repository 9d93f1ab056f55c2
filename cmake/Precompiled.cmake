# Sets up one precompiled header, of library headers only, and ccache with hits that all work trees share.
#
# CMake's own precompiled headers are in the build folder, which defeats the cache. This one has a fixed place, is named after everything
# that went into it, and is made when the build is configured.
set(header ${CMAKE_SOURCE_DIR}/cmake/Precompiled.h)
set(cacheFolder $ENV{HOME}/.cache/vehicle-combat)

# Other compilers include the header as it is, and so do builds without a home folder, such as those of distributions.
execute_process(COMMAND sh -c [[mkdir -p "${HOME:?}/.cache/vehicle-combat" && test -w "$HOME/.cache/vehicle-combat"]]
    RESULT_VARIABLE homeless ERROR_QUIET)
if(homeless OR NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    add_compile_options(-include ${header})
    return()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    get_filename_component(parent ${CMAKE_SOURCE_DIR} DIRECTORY)
    # Without CCACHE_DEPEND, each miss is preprocessed first, which adds a third to a build from scratch. Without CCACHE_INODECACHE, the
    # precompiled header is read again for each source, which takes three times as long as everything else in a hit.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${parent} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

string(TOUPPER ${CMAKE_BUILD_TYPE} config)
get_directory_property(options COMPILE_OPTIONS)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${config}}")
list(APPEND flags -std=c++20 ${options})

file(SHA256 ${header} headerHash)
execute_process(COMMAND dpkg-query -W libstdc++-12-dev nlohmann-json3-dev clang-19 OUTPUT_VARIABLE versions ERROR_QUIET)
# Instantiates the libraries' templates here instead of again in every source, which halves the compile time.
set(precompile -fpch-instantiate-templates -Xclang -fno-pch-timestamp)
string(SHA256 hash "${precompile} ${headerHash} ${CMAKE_CXX_COMPILER_VERSION} ${versions} ${flags}")
string(SUBSTRING ${hash} 0 16 hash)

set(precompiled ${cacheFolder}/libraries-${hash}.pch)
file(LOCK ${cacheFolder}/lock TIMEOUT 120)
# The compiler refuses an older one after an update of any library.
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
