# The first build compiles neighbouring sources together, so that the compiler reads their headers only once. For this,
# join_sources(RESULT SOURCE...) writes files to the folder "joined" that include about 80 KB of sources each.
#
# Later builds never join sources again. After an edit, take-apart.sh splits the joined files that it has changed, so that
# further edits compile only what they change. If a source is deleted or renamed, the others of its file stand alone.
set(joined ${CMAKE_BINARY_DIR}/joined)
if(NOT EXISTS ${joined} OR NOT EXISTS ${CMAKE_BINARY_DIR}/build.ninja)
    set(is_first_build ON)
    file(REMOVE_RECURSE ${joined})  # from a first attempt that failed
endif()
file(MAKE_DIRECTORY ${joined})
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${joined})

function(join_sources result)
    set(sources ${ARGN})
    list(FILTER sources INCLUDE REGEX "\\.cpp$")
    list(TRANSFORM sources PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/ REGEX "^[^/]")
    # The build with sanitizers compiles each source alone. So it finds missing includes.
    if(is_first_build AND NOT QUILLBROOK_SANITIZE)
        set(most 80000)
        set(size ${most})  # so that the first source begins a file
        foreach(source ${sources})
            cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE path)
            if(size GREATER_EQUAL most)
                string(REPLACE / - file ${path})
                set(size 0)
            endif()
            file(APPEND ${joined}/${file} "#include \"${path}\"\n")
            file(SIZE ${source} bytes)
            math(EXPR size "${size} + ${bytes}")
        endforeach()
    endif()

    file(GLOB files ${joined}/*.cpp)
    foreach(file ${files})
        file(STRINGS ${file} included)
        list(TRANSFORM included REPLACE "#include \"(.*)\"" "${CMAKE_SOURCE_DIR}/\\1")
        set(missing ${included})
        list(REMOVE_ITEM missing ${sources})
        if(NOT missing)
            list(REMOVE_ITEM sources ${included})
            list(APPEND sources ${file})
            set_property(GLOBAL APPEND PROPERTY joined_sources ${included})
        endif()
    endforeach()
    set(${result} ${sources} PARENT_SCOPE)
endfunction()
