/*
 * Turns what a shell brings into engine settings, a process and a game core, then passes the
 * shell's calls on to them.
 */
#include "velk.h"
#include "packages.h"
#include "platform/platform.h"
#include "sornmvc/config.h"

static engine::Settings settingsOf(const Shell& shell) {
    engine::Settings settings = gameSettings(shell.title, shell.writable, shell.painted, shell.packaged);
    settings.certificates = shell.certificates;
    settings.keptMemory = shell.keptMemory;
    return settings;
}

Velk::Velk(Shell shell) : process_(settingsOf(shell)) {
    for (const auto& [name, value] : shell.settings) overrideSetting(name, value);
    if (shell.vault) process_.secrets.keepIn(std::move(shell.vault));
    // core_ is an optional so that it can be built here, after the settings have been replaced and
    // the vault handed over.
    core_.emplace(allPackages());
    if (shell.native) process_.loop.event([&] { platform().native = std::move(shell.native); });
}

void Velk::start(const std::function<void()>& first) {
    core_->init();
    if (first) process_.loop.event(first);
    else core_->getServer();
}

bool Velk::frame() {
    process_.system.frame();
    return !process_.system.isOver();
}

void Velk::background() { process_.system.focus(false); }
void Velk::foreground() { process_.system.focus(true); }
