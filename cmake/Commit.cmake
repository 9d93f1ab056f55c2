# The library `commit` holds one constant: the commit from which the programs are built. Only programs that people start link it, so that a
# new commit doesn't relink tests or repack content.
set(commit "$Format:%h$")  # `git archive` writes it here, and the time in seconds
set(commit_time "$Format:%ct$")
set(source ${CMAKE_BINARY_DIR}/Commit.cpp)
execute_process(COMMAND git rev-parse --path-format=absolute --git-path logs/HEAD WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    OUTPUT_VARIABLE commits OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(commit MATCHES Format AND EXISTS "${commits}")  # in a clone, not in an archive
    execute_process(COMMAND git log -1 --format=%ct WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
        OUTPUT_VARIABLE commit_time OUTPUT_STRIP_TRAILING_WHITESPACE)
    add_custom_command(OUTPUT ${source} DEPENDS ${commits} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM
        COMMAND git log -1 "--format=extern const char* const gameCommit = \"%h\";" > ${source})
else()
    string(REGEX REPLACE ".*Format.*" "unknown commit" commit ${commit})
    string(REGEX REPLACE ".*Format.*" 0 commit_time ${commit_time})
    file(CONFIGURE OUTPUT ${source} CONTENT "extern const char* const gameCommit = \"${commit}\";\n")
endif()
add_library(commit OBJECT ${source})
