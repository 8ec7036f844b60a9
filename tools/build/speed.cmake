# What keeps the build fast: all checkouts of a machine share what has been compiled and painted, and take turns.
set(slot ${PROJECT_SOURCE_DIR}/tools/slot)
set(store "$ENV{HOME}/.cache/velk" CACHE PATH "What the checkouts share; it may be deleted at any time")
file(MAKE_DIRECTORY ${store})

find_program(ccache ccache)
if(ccache)
    # ccache would take a prefix with a blank in its path for two programs, so it looks for `compile` in a folder.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_DIR=${store}/objects CCACHE_MAXSIZE=20G CCACHE_BASEDIR=${PROJECT_SOURCE_DIR}
        CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1 CCACHE_PCH_EXTSUM=1
        CCACHE_PATH=${PROJECT_SOURCE_DIR}/tools/build CCACHE_PREFIX=compile
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${ccache})
endif()
# An object may come from another checkout: a failure in it names the file in this one, tests/client.cpp.
add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    add_compile_options(-fdebug-compilation-dir=.)
endif()
set(CMAKE_CXX_LINKER_LAUNCHER ${slot})
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")  # thin: it only names its objects
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <OBJECTS>")

find_program(mold mold)
if(mold AND CMAKE_BUILD_TYPE STREQUAL Debug)
    add_link_options(-fuse-ld=mold -Wl,--no-threads)
endif()

# The targets that follow in this folder read tools/build/HEADER.h ready-made, with the folder's options. The further
# arguments are targets that write what it includes. Two checkouts never make the same bytes of a header, so with CMake's
# own precompiled headers they would share no object; here ccache goes by a sum over the text.
define_property(TARGET PROPERTY VELK_PRECOMPILED INITIALIZE_FROM_VARIABLE VELK_PRECOMPILED)
set(ofTarget $<TARGET_PROPERTY:VELK_PRECOMPILED>)
set(readyMade "$<$<BOOL:${ofTarget}>:SHELL:-Xclang -include-pch -Xclang \"${ofTarget}.pch\">")
option(READY_MADE "Some headers are read once for many sources" ON)
function(precompile header)
    if(NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang OR NOT READY_MADE)
        return()
    endif()
    get_directory_property(options COMPILE_OPTIONS)
    list(REMOVE_ITEM options "${readyMade}")
    set_directory_properties(PROPERTIES COMPILE_OPTIONS "${options};${readyMade}")
    string(TOUPPER ${CMAKE_BUILD_TYPE} type)
    separate_arguments(usual UNIX_COMMAND "-std=c++20 ${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")

    get_filename_component(folder ${CMAKE_CURRENT_SOURCE_DIR} NAME)
    if(CMAKE_CURRENT_SOURCE_DIR STREQUAL PROJECT_SOURCE_DIR)
        set(folder top)
    endif()
    set(name ${folder}_${header})
    set(made ${PROJECT_BINARY_DIR}/made/${name})
    add_custom_command(OUTPUT ${made}.pch DEPFILE ${made}.d DEPENDS ${ARGN} VERBATIM
        COMMAND ${PROJECT_SOURCE_DIR}/tools/build/precompile ${made} ${CMAKE_CXX_COMPILER} ${usual} ${options}
            -I${PROJECT_SOURCE_DIR}/src -I${PROJECT_BINARY_DIR}/made ${PROJECT_SOURCE_DIR}/tools/build/${header}.h)
    add_custom_target(${name} DEPENDS ${made}.pch)
    set(VELK_PRECOMPILED ${made} PARENT_SCOPE)
endfunction()

# For a few sources that seldom change, and in which the tests spend much of their time.
function(optimise target)
    if(CMAKE_BUILD_TYPE STREQUAL Debug)
        set_target_properties(${target} PROPERTIES VELK_PRECOMPILED "")  # which is made for other options
        target_compile_options(${target} PRIVATE -O1)
    endif()
endfunction()

# Lets every target of the folder, and of those in it, wait for its ready-made header.
function(wait_for_headers folder)
    get_directory_property(targets DIRECTORY ${folder} BUILDSYSTEM_TARGETS)
    foreach(target ${targets})
        get_target_property(made ${target} VELK_PRECOMPILED)
        get_target_property(type ${target} TYPE)
        if(made AND NOT type STREQUAL UTILITY)
            get_filename_component(name ${made} NAME)
            add_dependencies(${target} ${name})
        endif()
    endforeach()
    get_directory_property(folders DIRECTORY ${folder} SUBDIRECTORIES)
    foreach(inner ${folders})
        wait_for_headers(${inner})
    endforeach()
endfunction()
cmake_language(DEFER CALL wait_for_headers ${PROJECT_SOURCE_DIR})
