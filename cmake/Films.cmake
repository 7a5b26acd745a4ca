# Films stories in the app's own scenes: the introduction, which comes with the app, and the demonstration, which the family
# server hands out. A film is made again when a story changes, not with every picture in it.
set(intro ${CMAKE_BINARY_DIR}/content/films/intro.mp4)
set(demonstration
    ${CMAKE_BINARY_DIR}/content/homeserver/public/Quillmont/VideoAssets/${PROJECT_VERSION}/US/QuillVideo.mp4)
file(GLOB film_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/film/*)
foreach(story intro demonstration)
  add_custom_command(
    OUTPUT ${${story}}
    COMMAND ${CMAKE_COMMAND} -E env LP_NUM_THREADS=4 $<TARGET_FILE:make_film> ${story} ${${story}}
    DEPENDS ${film_sources}
    COMMENT "Filming the ${story}"
    VERBATIM)
endforeach()
add_custom_target(films ALL DEPENDS ${intro} ${demonstration})
add_dependencies(films make_film content played_sounds)
