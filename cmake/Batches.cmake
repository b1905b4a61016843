include(${CMAKE_CURRENT_LIST_DIR}/Slices.cmake)

# Most of a file's compile time goes into what its neighbours need too, so the files of one folder are compiled as one.
# What is private to a file must therefore have a name of its own within its folder.
#
# batches_of(RESULT ROOT MOST SOURCES...) writes even batches of at most MOST files. They name their files from ROOT,
# which is to be an include directory; CMake's own batches use absolute paths, and no two checkouts could share them.
function(batches_of result root most)
    if(NOT MARRAM_BATCHES)
        set(${result} ${ARGN} PARENT_SCOPE)
        return()
    endif()

    foreach(source ${ARGN})
        cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${root} OUTPUT_VARIABLE path)
        cmake_path(GET path PARENT_PATH folder)
        string(MAKE_C_IDENTIFIER "${folder}" folder)
        list(APPEND all_folders ${folder})
        list(APPEND lines_of_${folder} "#include \"${path}\"\n")
    endforeach()
    list(REMOVE_DUPLICATES all_folders)

    foreach(folder ${all_folders})
        slices_of(lines_of_${folder} ${most} "" texts)
        set(number 0)
        foreach(text ${texts})
            math(EXPR number "${number} + 1")
            set(batch ${CMAKE_CURRENT_BINARY_DIR}/batches/${folder}_${number}.cpp)
            file(CONFIGURE OUTPUT ${batch} CONTENT "${text}")
            list(APPEND all_batches ${batch})
        endforeach()
    endforeach()
    set(${result} ${all_batches} PARENT_SCOPE)
endfunction()
