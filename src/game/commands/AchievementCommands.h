// The commands that unlock an achievement at a point of a sequence. Both have version 1:
//
//     {"$type": "CommandAchievementUnlock", "m_serializeVersion": 1, "TargetAchievementIndex": 3}
//
// An achievement that follows from a node or a switch needs no command: see menus/achievements/AchievementTables.h.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "game/menus/achievements/IAchievementUnlocker.h"

namespace Fennic::Velin {

/// The base of both commands. The parameter of either can be pasted into the other.
class BaseCommandAchievement : public BaseCommand {
    HOST_TYPE(BaseCommandAchievement, BaseCommand, HOST_FIELD(TargetAchievementIndex))

public:
    class AchievementElementCommand final : public Solvane::Achievement::IAchievementElement {
    public:
        explicit AchievementElementCommand(int id) : m_id(id) {}
        int Id() const override { return m_id; }

    private:
        int m_id;
    };

    int CommandVersion() const override { return 1; }

    int TargetAchievementIndex = 0;

protected:
    /// Returns the achievement in the form that the achievement service takes. It is created once and shared, because
    /// an unlock may outlive the command.
    const std::shared_ptr<AchievementElementCommand>& GetCachedOrCreateAchievementElement();

    void InternalPasteParameters(const BaseCommand& source) override;
    void InternalOnAfterPreload(SequenceProcessor&) override { GetCachedOrCreateAchievementElement(); }

private:
    std::shared_ptr<AchievementElementCommand> m_cachedAchievementElement;
};

/// Tells the platform that the achievement is about to be unlocked.
class CommandAchievementPrepare final : public BaseCommandAchievement {
    HOST_TYPE(CommandAchievementPrepare, BaseCommandAchievement)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AchievementPrepare; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Starts the unlock and ends at once. A failure of the unlock is logged, and does not reach the sequence.
class CommandAchievementUnlock final : public BaseCommandAchievement {
    HOST_TYPE(CommandAchievementUnlock, BaseCommandAchievement)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::Achivement; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
