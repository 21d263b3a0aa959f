using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Damage and healing. The peer that detects a hit decides the amount. The player's own peer subtracts it, and tells the others the health.</summary>
public sealed partial class PlayerEntity
{
    const float KnockBackLift = 3;
    const float MaxKickForce = 100;
    const float HitParticleHeight = 0.8f;

    public enum DamagerSource : byte { None, Self, Creature, Character, Player, Trap }

    public enum DamageSound { Default, Water }

    public bool isGodMode;

    /// <summary>Raised on every peer for every hit, also on a dead player.</summary>
    public event Action<DamageSound>? Damaged;

    /// <summary>True in a mode that allows the catalogue of all blocks and items, and in god mode.</summary>
    public bool IsCreativePlay => isGodMode || WorldEntity.Instance is { modeData.noCreative: false };

    /// <summary>Creatures and villagers do not target an invincible player.</summary>
    public bool IsInvincible => isGodMode || !stateData.visible;

    /// <summary>Whether the game mode has health and god mode is off. Nobody could revive a dedicated server's own player, so nothing hurts it.</summary>
    internal bool IsVulnerable => !isGodMode && !PermaInvisible && WorldEntity.Instance is { modeData.noHealth: false };

    /// <summary>Complete only on the owner's peer. Elsewhere it spares needless calls. Whoever leaves can't defend themselves any more.</summary>
    bool CanBeDamaged() => !GameManager.IsLeaving && !TutorialManager.IsInWorldTutorialPending && Local is not { IsNotNormalPlayer: true } && Runner is not null && IsLoaded;

    /// <summary>The one entry point for damage, called on the victim's object by the peer that detects the hit.</summary>
    /// <param name="direction">Yaw of the knock-back, in degrees.</param>
    public void TakeDamagePlayerLPC(string attackerName, int damage, float direction, float force, bool isIgnoreArmor = false,
        bool isIgnoreAdventureArea = false, DamageSound damageSound = DamageSound.Default, DamagerSource damagerSource = DamagerSource.None)
    {
        if (!CanBeDamaged())
            return;
        if ((isIgnoreAdventureArea || !IsInsideAdventureArea) && WorldEntity.Instance is { modeData.noPvP: false })
            RPC_TakeDamagePlayer(attackerName, damage, direction, force, damageSound, isIgnoreArmor, damagerSource);
        // The notice is meant for an attacking player, not for whoever simulates a trap, an explosion or somebody else's arrow.
        else if (!isIgnoreArmor && attackerName == Instance.OrNull()?.Nickname)
            LocalPlayer.Instance?.playerInterface.privateMessageView.SendPrivateMessage(LocalizationManager.GetLocalizeData().cantHitPlayerAdventure);
    }

    /// <summary>Damage from the player's own situation, which neither armor nor the adventure area prevents. Owner only.</summary>
    /// <param name="cause">What the chat says if the player dies of it.</param>
    public void DamageSelf(int damage, DeathCause cause = DeathCause.Death, DamageSound sound = DamageSound.Default)
    {
        Local?.selfDamageCause = cause;
        TakeDamagePlayerLPC(Nickname, damage, direction: 0, force: 0, isIgnoreArmor: true, isIgnoreAdventureArea: true, sound, DamagerSource.Self);
    }

    public void ChangeGodModeLPC(bool value) => RPC_ChangeGodMode(value);

    /// <summary>Sends the health to the other peers. Does nothing on a remote copy.</summary>
    public void LPC_SyncHealth()
    {
        if (HasInputAuthority)
            RPC_SyncHealth(stateData.health);
    }

    /// <summary>Refills all stats, and ends a flight that is no longer allowed.</summary>
    public void RestoreStats()
    {
        stateData.Refill();
        Local?.StopForbiddenFlight();
    }

    /// <summary>Pushes the player on its own peer, where its movement is simulated.</summary>
    [RemoteCall(To.InputAuthority, From = From.Master, Rate = Rate.Frequent)]
    public partial void RPC_Kick([InRange(-MaxKickForce, MaxKickForce)] Vector3 vector);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_TakeDamagePlayer(string attackerName, int damage, float direction, float force, DamageSound soundType, bool isIgnoreArmor, DamagerSource damagerSource);

    [RemoteCall(To.Others, From = From.Owner, Rate = Rate.Frequent)]
    internal partial void RPC_SyncHealth(int health);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Frequent)]
    internal partial void RPC_HealPlayer([InRange(-ushort.MaxValue, ushort.MaxValue)] int value);

    [RemoteCall(To.All, From = From.OwnerOrMaster, Rate = Rate.Action)]
    private partial void RPC_ChangeGodMode(bool value);

    void OnRPC_Kick(Vector3 vector) => Local?.controller.TryKick(vector);

    void OnRPC_TakeDamagePlayer(string attackerName, int damage, float direction, float force, DamageSound soundType, bool isIgnoreArmor, DamagerSource damagerSource, CallInfo call)
    {
        if (damage < 0 || !NetworkManager.CanHaveHitPlayer(call, this, attackerName, damage, isIgnoreArmor, damagerSource))
            return;
        if (!isNetDied)
        {
            if (!IsVulnerable || Instance is not { isGodMode: false })
                return;
            // The attacker's peer has asked too, but it doesn't know that the player is in a building tool.
            if (IsMine && (!CanBeDamaged() || Local.TrySpareOnArrival(damage, damagerSource)))
                return;
            if (!IsMine || Local.viewState != PlayerViewState.First)
                SpawnHitParticle();
            if (damage == 0 && !isIgnoreArmor && !WorldEntity.Instance!.modeData.noPvP)
                damage = 1;
            // The others get the health from the player's own peer.
            if (IsMine)
            {
                Local.regeneration.Pause();
                LoseHealth(damage, isIgnoreArmor);
                Local.ReactToHit(attackerName, damage, GetKickVector(direction, NetworkManager.LimitForce(call, force)), damagerSource);
            }
        }
        SafeEvent.Raise(Damaged, soundType);
        LPC_SyncHealth();
    }

    void OnRPC_SyncHealth(int health) => stateData.health = health;

    /// <summary>Only a revival brings a dead player back.</summary>
    void OnRPC_HealPlayer(int value)
    {
        if (isNetDied)
            return;
        stateData.health = (int)Math.Clamp((long)stateData.health + value, 0, configData.maxHealth);
        if (IsMine && stateData.IsDead)
            Local.Die(Nickname, DamagerSource.Self);
        LPC_SyncHealth();
    }

    void OnRPC_ChangeGodMode(bool value, CallInfo call)
    {
        if (value && !NetworkManager.MayRun(call, "god"))
            return;
        isGodMode = value;
        Local?.playerInterface.OnRulesChanged();
        if (!isNetDied)
            RestoreStats();
    }

    void LoseHealth(int damage, bool isIgnoreArmor)
    {
        if (!isIgnoreArmor && damage != 0)
        {
            var reduced = Math.Max((int)((1 - stateData.armor / 100f) * damage), 1);
            Local!.Equipment.DecreaseDurability(damage);
            damage = reduced;
        }
        stateData.health = Math.Max(stateData.health - damage, 0);
    }

    static Vector3 GetKickVector(float direction, float force)
    {
        var (sin, cos) = MathF.SinCos(direction * Angles.ToRadians);
        return force > 0 ? new Vector3(Time.PhysicsDelta * sin * force, KnockBackLift, Time.PhysicsDelta * cos * force) : default;
    }

    void SpawnHitParticle() => ParticleManager.SpawnHitParticle(Transform.Position + Vector3.UnitY * HitParticleHeight);

    void SpawnDestroyParticle() => EffectTemplates.Spawn(PlayerParticles.DestroyPath, Transform.Position);
}
