using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The death on the owner's peer, and how the other peers learn about it.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>True on every peer from the death until the revival.</summary>
    public bool isNetDied;

    // The last attacker of each kind. A death clears those that are not the killer.
    PlayerEntity? _playerKiller;
    CreatureEntity? _creatureKiller;
    CharacterEntity? _characterKiller;

    /// <summary>Raised on the owner at the moment of death, when the killer is known and the death screen is open.</summary>
    public event Action? DiedLocally;

    /// <summary>Raised on every peer when the owner announces the death.</summary>
    public event Action? Died;

    public void SetCreatureAttacker(CreatureEntity attacker) => _creatureKiller = attacker;

    public void SetCharacterAttacker(CharacterEntity attacker) => _characterKiller = attacker;

    /// <summary>Turns the player's input on or off. It stays off while the player is dead.</summary>
    public void SetActiveControl(bool value)
    {
        if (!(value && isNetDied))
            inputEnable = value;
    }

    public void ShowDeathScreen(bool value) => playerInterface.OrNull()?.ShowDeathScreen(value);

    /// <summary>Owner only.</summary>
    public void Die(string killerName, DamagerSource damagerSource, bool dropsItems = true)
    {
        DismountLPC();
        ResetAnimatedInteraction();
        ResolveKiller(killerName, damagerSource);
        SetActiveControl(false);
        isNetDied = true;
        var cause = FindDeathCause(killerName);
        stateData.health = 0;
        ShowDeathScreen(true);
        playerInterface.OrNull()?.deathView.SetMessage(FormDeathMessage(Nickname, killerName, cause));
        SafeEvent.Raise(DiedLocally);
        LPC_DiePlayer();
        NetworkManager.LPC_SendDeathMessageEvent(Nickname, killerName, cause);
        Time.Scale = 1;
        if (dropsItems)
            DropItemsOnDeath();
    }

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_DiePlayer();

    [RemoteCall(To.InputAuthority, From = From.Anyone, Rate = Rate.Action)]
    private partial void RPC_UpdatePlayerDeadStateRequest();

    /// <summary>Also carries what else a late joiner sees of this player and has missed the calls for.</summary>
    [RemoteCall(To.Player, From = From.Owner, Rate = Rate.Action)]
    private partial void RPC_UpdatePlayerDeadStateResponse(PlayerRef target, bool isDead, bool isVisible, bool hasGodMode, [InRange(0, int.MaxValue)] int experience, byte shapeId, bool hasShape);

    void OnRPC_DiePlayer()
    {
        MarkDead();
        SafeEvent.Raise(Died);
    }

    void OnRPC_UpdatePlayerDeadStateRequest(CallInfo call) =>
        RPC_UpdatePlayerDeadStateResponse(call.Sender, isNetDied, stateData.visible, isGodMode, stateData.exp, shapeCreatureId, stateData.turnedIntoMob);

    void OnRPC_UpdatePlayerDeadStateResponse(bool isDead, bool isVisible, bool hasGodMode, int experience, byte shapeId, bool hasShape, CallInfo call)
    {
        OnRPC_SetVisible(isVisible, call);
        isGodMode = hasGodMode && NetworkManager.MayUse(call, this, "god");
        stateData.exp = Math.Max(experience, 0);
        UpdateLevel();
        if (hasShape)
            OnRPC_TurnInto(shapeId);
        if (isDead)
            MarkDead();
    }

    void LPC_DiePlayer() => NetworkManager.AddNetworkStageCallback(() =>
    {
        // On the master this runs late, possibly after the revival.
        if (isNetDied && Runner is not null)
            RPC_DiePlayer();
    });

    void MarkDead()
    {
        (isNetDied, stateData.health) = (true, 0);
        animator.UpdateModelBool(ModelBool.IsDead, true);
    }

    void ResolveKiller(string killerName, DamagerSource damagerSource)
    {
        if (damagerSource == DamagerSource.Creature && _creatureKiller.Exists())
            (_playerKiller, _characterKiller) = (null, null);
        else if (damagerSource == DamagerSource.Character && _characterKiller.Exists())
            (_playerKiller, _creatureKiller) = (null, null);
        else if (damagerSource == DamagerSource.Player && (_playerKiller = GetPlayerByNick(killerName)) is not null)
            (_creatureKiller, _characterKiller) = (null, null);
    }

    /// <summary>Food deals its damage under its own title. What is in hand does not tell, because the last piece is gone by then.</summary>
    static bool IsHarmfulFood(string killerName) =>
        GetPlayerByNick(killerName) is null && Array.Exists(ItemDataBase.dataBase, item => item is ItemFoodData { damage: > 0 } && item.GetTranslatedTitle() == killerName);

    DeathCause FindDeathCause(string killerName) =>
        killerName != Nickname ? IsHarmfulFood(killerName) ? DeathCause.Poison : DeathCause.Murder
        : stateData.air == 0 ? DeathCause.Water
        : stateData.thirst == 0 ? DeathCause.Thirst
        : stateData.hunger == 0 ? DeathCause.Hunger
        : firedByFire.IsDiedFromFire() ? DeathCause.Fire
        : lavaDamage.IsDiedFromLava() ? DeathCause.Lava
        : stateData.IsDead ? DeathCause.Fall
        : DeathCause.Death;
}
