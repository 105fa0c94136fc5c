# layer(name folder uses…): one object library from the folder below src/. A layer may use those it names and what they
# use in turn. Each has an include root of its own that holds nothing but a link to its folder, so that an include of a
# layer that isn't named does not build. Object libraries, because many things register themselves, and from a static
# library the linker drops what nobody calls.
function(layer name folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")  # belongs to the program, not to its tests
    set(root ${CMAKE_BINARY_DIR}/include/${name})
    get_filename_component(parent ${root}/${folder} DIRECTORY)
    file(MAKE_DIRECTORY ${parent})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${folder} ${root}/${folder} SYMBOLIC)

    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${root})
    set(all ${name})
    foreach(use ${ARGN})
        get_property(below GLOBAL PROPERTY layers_of_${use})
        list(APPEND all ${below})
        target_link_libraries(${name} PUBLIC ${use})
    endforeach()
    list(REMOVE_DUPLICATES all)
    set_property(GLOBAL PROPERTY layers_of_${name} "${all}")
endfunction()

# shared_headers(name folder header…): headers that programs with nothing else in common share.
function(shared_headers name folder)
    set(root ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${root}/${folder})
    foreach(header ${ARGN})
        file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${folder}/${header} ${root}/${folder}/${header} SYMBOLIC)
    endforeach()
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${root})
endfunction()

# Puts the objects of these layers, and of all that they use, into a program or shared library.
function(use_layers target)
    set(all)
    foreach(use ${ARGN})
        get_property(below GLOBAL PROPERTY layers_of_${use})
        list(APPEND all ${below})
    endforeach()
    list(REMOVE_DUPLICATES all)
    target_link_libraries(${target} PRIVATE ${all})
endfunction()

# test_program(name folder uses…): one program from the folder below tests/, run by ctest.
function(test_program name folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
    add_executable(${name} ${sources})
    use_layers(${name} ${ARGN})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE GTest::gmock_main)
    add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_BINARY_DIR})
endfunction()
