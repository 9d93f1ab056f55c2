# `cmake --install` has three kinds of components: `servers`, which a player without a host needs, too, and for each edition the game and
# its content, which are called `drovane` and `content_drovane` like their targets.
include(GNUInstallDirs)
set(installed ${CMAKE_INSTALL_LIBEXECDIR}/vehicle-combat)  # the folders in it are those of the build folder
set(installed_content ${CMAKE_INSTALL_DATADIR}/vehicle-combat)
set(icons ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps)

# install_link(link target component): both paths begin at the prefix, and the link is relative, so that everything can be moved together.
function(install_link link target component)
    get_filename_component(folder ${link} DIRECTORY)
    file(RELATIVE_PATH way /${folder} /${target})
    file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/links/${folder})
    file(CREATE_LINK ${way} ${CMAKE_BINARY_DIR}/links/${link} SYMBOLIC)
    install(FILES ${CMAKE_BINARY_DIR}/links/${link} DESTINATION ${folder} COMPONENT ${component})
endfunction()

# 1. The servers, and what starts them: systemd for a host's players, or a player's own game.
install(TARGETS gameserver roomserver DESTINATION ${installed}/bin COMPONENT servers)
# The files of hosting/ name these two folders.
set(bin ${CMAKE_INSTALL_FULL_LIBEXECDIR}/vehicle-combat/bin)
set(content ${CMAKE_INSTALL_FULL_DATADIR}/vehicle-combat)
file(READ hosting/common.service common)  # the units of both servers end with it
file(GLOB files RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS hosting/*)
foreach(file ${files})
    configure_file(${file} ${file} @ONLY)
endforeach()
set(hosting ${CMAKE_BINARY_DIR}/hosting)
install(PROGRAMS ${hosting}/backup ${hosting}/send-mails DESTINATION ${installed}/bin COMPONENT servers)
install(PROGRAMS ${hosting}/host-game DESTINATION ${installed}/hosting COMPONENT servers)
install(FILES ${hosting}/nginx.conf ${hosting}/play DESTINATION ${installed}/hosting COMPONENT servers)
install_link(${CMAKE_INSTALL_SBINDIR}/host-game ${installed}/hosting/host-game servers)
install(FILES ${hosting}/roomserver.service ${hosting}/game-backup.service ${hosting}/game-backup.timer ${hosting}/game-mails.service
    ${hosting}/game-mails.timer DESTINATION lib/systemd/system COMPONENT servers)
install(FILES ${hosting}/sysusers.conf DESTINATION lib/sysusers.d RENAME vehicle-combat.conf COMPONENT servers)
install(FILES HOSTING.md DESTINATION ${CMAKE_INSTALL_DATADIR}/doc/vehicle-combat-servers COMPONENT servers)
if(BUILD_GAME)
    install(TARGETS standinserver DESTINATION ${installed}/bin COMPONENT servers)
    install(PROGRAMS tools/start-game tools/serve-players DESTINATION ${installed}/tools COMPONENT servers)
    install(FILES tools/servers.sh DESTINATION ${installed}/tools COMPONENT servers)
    install_link(${installed}/content ${installed_content} servers)
endif()

# 2. The editions, each with a command, an entry in the desktop's menu, and a game server for hosts.
get_property(editions GLOBAL PROPERTY EDITIONS)
foreach(edition ${editions})
    string(TOLOWER ${edition} program)
    install(TARGETS ${program} DESTINATION ${installed}/bin COMPONENT ${program})
    # Hosts hand out this copy, with the libraries that have another name on each system.
    if(NOT CMAKE_CROSSCOMPILING)  # otherwise, CMake can't find them
        install(TARGETS ${program} RUNTIME_DEPENDENCIES PRE_INCLUDE_REGEXES "lib(Bullet|LinearMath|Recast|Detour|stb)" PRE_EXCLUDE_REGEXES .
            RUNTIME DESTINATION ${installed}/portable/${program} COMPONENT portable_${program}
            LIBRARY DESTINATION ${installed}/portable/${program} COMPONENT portable_${program})
    endif()
    install_link(${CMAKE_INSTALL_BINDIR}/${program} ${installed}/tools/start-game ${program})
    file(CONFIGURE OUTPUT menu/${program}.desktop CONTENT "[Desktop Entry]
Type=Application
Name=${edition}
Comment=Online vehicle battles
Exec=${program}
Icon=${program}
Categories=Game;ActionGame;
")
    install(FILES ${CMAKE_BINARY_DIR}/menu/${program}.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications COMPONENT ${program})
    install(FILES content/sprites/OfferIcons/${program}.svg DESTINATION ${icons} COMPONENT ${program})
    install(DIRECTORY ${CMAKE_BINARY_DIR}/content/${program} DESTINATION ${installed_content} COMPONENT content_${program})
    install(FILES ${hosting}/gameserver.service DESTINATION lib/systemd/system RENAME ${program}.service COMPONENT content_${program})
endforeach()

# 3. `cpack -G DEB` makes a package of each component.
file(STRINGS rules/GameVersion.cpp version REGEX "gameVersion = ")
string(REGEX MATCH "[0-9.]+" CPACK_PACKAGE_VERSION "${version}")
string(APPEND CPACK_PACKAGE_VERSION "${own_number}")  # from rules/CMakeLists.txt, if a host has changed the game
set(CPACK_DEBIAN_PACKAGE_RELEASE ${commit_time})  # so that the packages of a later commit replace these
set(same_version "(= ${CPACK_PACKAGE_VERSION}-${commit_time})")
set(CPACK_PACKAGING_INSTALL_PREFIX ${CMAKE_INSTALL_PREFIX})
set(CPACK_STRIP_FILES ON)
set(CPACK_DEB_COMPONENT_INSTALL ON)
get_cmake_property(CPACK_COMPONENTS_ALL COMPONENTS)  # otherwise, `servers` would lose its name where it is the only one
function(licences_of package component program)  # of other people's work in it
    install(FILES ${CMAKE_BINARY_DIR}/content/${program}/licences.txt DESTINATION ${CMAKE_INSTALL_DATADIR}/doc/${package} RENAME copyright
        COMPONENT ${component} OPTIONAL)
endfunction()
set(CPACK_PACKAGE_CONTACT "The host <root@localhost>")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_SERVERS_PACKAGE_NAME vehicle-combat-servers)
set(CPACK_DEBIAN_SERVERS_PACKAGE_DEPENDS "sqlite3, default-dbus-system-bus | dbus-system-bus, curl")  # for the backup and host-game
set(CPACK_DEBIAN_SERVERS_PACKAGE_CONTROL_EXTRA ${hosting}/postinst ${hosting}/prerm ${hosting}/postrm)
licences_of(vehicle-combat-servers servers drovane)
set(CPACK_COMPONENT_SERVERS_DESCRIPTION "Servers of online vehicle battles\nThey serve a host's players, or one who plays alone.")
foreach(edition ${editions})
    string(TOLOWER ${edition} program)
    string(TOUPPER ${edition} PROGRAM)
    set(CPACK_COMPONENT_${PROGRAM}_DESCRIPTION "Online vehicle battles\n${edition} is for up to ten players, or one and bots.")
    set(CPACK_DEBIAN_${PROGRAM}_PACKAGE_NAME ${program})
    # SDL looks for libEGL only while the game runs.
    set(CPACK_DEBIAN_${PROGRAM}_PACKAGE_DEPENDS
        "vehicle-combat-servers ${same_version}, ${program}-content ${same_version}, libegl1, libgl1-mesa-dri")
    set(CPACK_COMPONENT_CONTENT_${PROGRAM}_DESCRIPTION "Content of ${edition}\nIts vehicles, maps, sounds and texts.")
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_NAME ${program}-content)
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_ARCHITECTURE all)
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_DEPENDS "vehicle-combat-servers ${same_version}")
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_CONTROL_EXTRA ${hosting}/prerm)
    set(CPACK_COMPONENT_PORTABLE_${PROGRAM}_DESCRIPTION "${edition} for other computers\nFrom it, host-game makes the game for players.")
    set(CPACK_DEBIAN_PORTABLE_${PROGRAM}_PACKAGE_NAME ${program}-portable)
    set(CPACK_DEBIAN_PORTABLE_${PROGRAM}_PACKAGE_SHLIBDEPS OFF)  # a host's machine doesn't run it
    set(CPACK_DEBIAN_PORTABLE_${PROGRAM}_PACKAGE_DEPENDS "${program}-content ${same_version}")
    licences_of(${program} ${program} ${program})
    licences_of(${program}-content content_${program} ${program})
endforeach()
include(CPack)
