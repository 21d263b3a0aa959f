using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>The death, which the owner alone decides about.</summary>
public sealed partial class LocalPlayer
{
    // The last attacker of each kind. A death clears those that are not the killer.
    PlayerEntity? _playerKiller;
    CreatureEntity? _creatureKiller;
    CharacterEntity? _characterKiller;

    /// <summary>Why the player last took damage that nobody else dealt.</summary>
    internal DeathCause selfDamageCause = DeathCause.Death;

    /// <summary>The last death.</summary>
    (string Killer, DeathCause Cause) death = ("", DeathCause.Death);

    /// <summary>Raised at the moment of death, when the killer is known and the death screen is open.</summary>
    event Action? DiedLocally;

    public void SetCreatureAttacker(CreatureEntity attacker) => _creatureKiller = attacker;

    public void SetCharacterAttacker(CharacterEntity attacker) => _characterKiller = attacker;

    /// <summary>Turns the player's input on or off. It stays off while the player is dead.</summary>
    public void SetActiveControl(bool value)
    {
        if (!(value && Entity.isNetDied))
            inputEnable = value;
    }

    void ShowDeathScreen(bool value) => playerInterface.ShowDeathScreen(value);

    public void Die(string killerName, DamagerSource damagerSource)
    {
        ResolveKiller(killerName, damagerSource);
        death = (killerName, damagerSource == DamagerSource.Self ? selfDamageCause : DeathCause.Murder);
        LieDead();
        NetworkManager.LPC_SendDeathMessageEvent(Entity.Nickname, death.Killer, death.Cause);
        Time.Scale = 1;
        DropItemsOnDeath();
    }

    /// <summary>What follows from being dead, also for a player who returns to a world that they have left dead.</summary>
    void LieDead()
    {
        Entity.DismountLPC();
        ResetAnimatedInteraction();
        SetActiveControl(false);
        Entity.isNetDied = true;
        Entity.stateData.health = 0;
        ShowDeathScreen(true);
        playerInterface.deathView.SetMessage(PlayerEntity.FormDeathMessage(Entity.Nickname, death.Killer, death.Cause));
        SafeEvent.Raise(DiedLocally);
        LPC_DiePlayer();
    }

    void LPC_DiePlayer() => NetworkManager.AddNetworkStageCallback(() =>
    {
        // On the master this runs late, possibly after the revival.
        if (Entity.isNetDied && Entity.Runner is not null)
            Entity.RPC_DiePlayer();
    });

    void ResolveKiller(string killerName, DamagerSource damagerSource)
    {
        if (damagerSource == DamagerSource.Creature && _creatureKiller.Exists())
            (_playerKiller, _characterKiller) = (null, null);
        else if (damagerSource == DamagerSource.Character && _characterKiller.Exists())
            (_playerKiller, _creatureKiller) = (null, null);
        else if (damagerSource == DamagerSource.Player && (_playerKiller = PlayerEntity.GetPlayerByNick(killerName)) is not null)
            (_creatureKiller, _characterKiller) = (null, null);
    }
}
