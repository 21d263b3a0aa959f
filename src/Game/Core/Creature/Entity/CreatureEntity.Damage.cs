/*
 * Carries hits, throws, healing, attacks and death between the peers. An LPC method checks and
 * sends, and the OnRPC_ handler with the same name does the work on the peers that receive the
 * call. Hits, throws and health pass on to the inherited Apply methods, while the overrides here
 * supply this creature's health, limits and effects. Death and attacks are handled here, and both
 * work on the state of the linked Creature.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The messages about hits, attacks and death.</summary>
public sealed partial class CreatureEntity
{
    /// <summary>
    /// The value lives in the creature's stats and the entity keeps no copy, so this can only be
    /// used once a creature is linked.
    /// </summary>
    protected override float Health { get => creature.creatureStats.health; set => creature.creatureStats.health = value; }

    protected override float MaxHealth => creature.MaxHealth;

    protected override int KillExperience => creature.CreatureData.exp;

    protected override bool CanBePushed => !creature.usedAsMount;

    /// <summary>
    /// Changes no health itself. The call goes to all peers, and OnRPC_TakeDamage applies the hit
    /// there.
    /// </summary>
    public override void TakeDamageLPC(int damage)
    {
        if (CanSendHit())
            RPC_TakeDamage(damage);
    }

    public override void TakeDamageForceLPC(int damage, float kickDirection, float kickForce)
    {
        if (CanSendHit())
            RPC_TakeDamageForce(damage, kickDirection, kickForce);
    }

    public override void ThrowLPC(Vector3 direction)
    {
        if (NetworkManager.IsReadyForRPC(this))
            RPC_Throw(direction);
    }

    /// <summary>Plays an attack on the peers nearby and starts its cooldown. Master only.</summary>
    internal void AttackLPC(PlayerEntity? victim) => RPC_Attack(victim);

    /// <summary>Heals the creature on this peer. The master's health then replaces that of the others.</summary>
    internal void Heal(float health)
    {
        // Capped at the maximum: with 18 of 20 health, healing 5 gives 20, not 23.
        Health = Math.Min(Health + health, creature.MaxHealth);
        if (NetworkManager.IsMasterClient)
            SendHealth();
    }

    /// <summary>A rider's peer moves the mount, so it knows of hard landings.</summary>
    protected override bool AcceptsHit(int damage, CallInfo call) => creature.usedAsMount && creature.masterPlayer?.GetPlayer() == call.Sender || base.AcceptsHit(damage, call);

    protected override void SendHealth() => RPC_SetCurrentHealth(Health);

    /// <summary>
    /// DyingRPC makes OnDyingRPC mark and show the death on the peers. What follows from it for the
    /// creature itself is left to Creature.Die.
    /// </summary>
    protected override void Die()
    {
        DyingRPC();
        creature.Die();
    }

    protected override void ShowHit()
    {
        Animation_Damaged();
        Audio_Damaged();
        SpawnHitParticle();
    }

    bool CanSendHit() => CanSendHit(LocalizationManager.GetLocalizeData().cantHitCreatureAdventure);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_TakeDamage(int damage);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_TakeDamageForce(int damage, float kickDirection, float kickForce);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_Throw([InRange(-100, 100)] Vector3 direction);

    /// <summary>
    /// Goes to the others only, since the master already holds the value it sends.
    /// </summary>
    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetCurrentHealth(float health);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void DyingRPC();

    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Crowd, Radius = AgentMotion.Radius)]
    private partial void RPC_Attack(PlayerEntity? victim);

    void OnRPC_TakeDamage(int damage, CallInfo call) => ApplyHit(damage, call);

    void OnRPC_TakeDamageForce(int damage, float kickDirection, float kickForce, CallInfo call) => ApplyHit(damage, kickDirection, kickForce, call);

    void OnRPC_Throw(Vector3 direction) => ApplyThrow(direction);

    void OnRPC_SetCurrentHealth(float health) => ApplyHealth(health);

    void OnDyingRPC()
    {
        // True for a missing creature as well as a dead one, so a repeated message cannot play the
        // death twice.
        if (creature is not { isDead: false })
            return;
        creature.ResetBehaviour();
        (creature.isDead, creature.worldVelocity, creature.creatureStats.health) = (true, default, 0);
        // The creature leaves the active ones, but its body stays in view for the dying animation.
        CreatureSystem.RemoveActiveCreature(creature, isAlsoHide: false);
        // Without this the corpse would still catch whatever tests against its collider.
        boxCollider!.Enabled = false;
        HealthBar.Update(0, isAllowed: false);
        Animation_Die();
        Audio_Death();
        SpawnHitParticle();
        // FollowCreature is passed along so that the scene object can keep up with the creature
        // while the corpse drops.
        StartRoutine(creature.DropCorpse(FollowCreature));
    }

    void OnRPC_Attack(PlayerEntity? victim)
    {
        if (!IsLinked)
            return;
        (creature.attackCDTime, creature.isSteady) = (Time.Now + creature.CreatureData.attackDelay, false);
        // AnticipateAttack may have started the clip already. If it did so at 10.0, a message at
        // 10.3 shows nothing new, as 0.6 seconds have not passed, but one at 11.0 plays the
        // attack.
        if (Time.Now > attackShownTime + StrikeDelay * 2)
            ShowAttack();
        // Only the victim's own peer goes on from here; an attack without a player as victim ends
        // here.
        if (victim.OrNull() is not { IsMine: true, Local: { } local })
            return;
        // Built before the attacker is set, so that the camera exists by the time the local player
        // refers to this creature.
        BuildDeathCamera();
        local.SetCreatureAttacker(this);
    }
}
