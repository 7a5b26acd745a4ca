# Films the introduction in the app's own scenes: <build folder>/content/films/intro.mp4. It is made again when its own
# story changes, not with every picture in it.
set(film ${CMAKE_BINARY_DIR}/content/films/intro.mp4)
file(GLOB film_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/film/*)
add_custom_command(
  OUTPUT ${film}
  COMMAND ${CMAKE_COMMAND} -E env LP_NUM_THREADS=4 $<TARGET_FILE:make_film> ${film}
  DEPENDS ${film_sources}
  COMMENT "Filming the introduction"
  VERBATIM)
add_custom_target(films ALL DEPENDS ${film})
add_dependencies(films make_film content sound_files made_tables)
