/*
 * Carries hits, throws, health, attacks and death of a villager between the peers. The methods
 * ending in LPC run on the caller's peer and send an RPC, and the matching OnRPC handler changes
 * the state where the message arrives. Handlers for hits, throws and health pass on to inherited
 * Apply methods, while the overrides give the base class this villager's health, death and hit
 * effects. Death and attacks are handled here in full.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The messages about hits, attacks and death.</summary>
public sealed partial class CharacterEntity
{
    /// <summary>
    /// Reads and writes the saved stats directly, so there is no second copy of the health to keep
    /// in step.
    /// </summary>
    protected override float Health { get => character.stats.health; set => character.stats.health = value; }

    protected override float MaxHealth => character.data.health;

    protected override int KillExperience => character.data.exp;

    /// <summary>A hit without knock-back, whose effects only the master shows. Master only.</summary>
    public void TakeDamageCharacterLPC(int damage)
    {
        // The sender applies the damage reduction, so the handlers receive the final number and
        // must not reduce it again. With a reduction of 0.5, a hit of 5 gives 2.5 and is sent as
        // 2.
        if (CanSendHit())
            RPC_TakeDamageCharacter(character.data.ReduceDamage(damage));
    }

    /// <param name="kickDirection">Yaw of the knock-back, in degrees.</param>
    /// <param name="kickForce">Its speed, in blocks per second.</param>
    public void TakeDamageForceCharacterLPC(int damage, float kickDirection, float kickForce)
    {
        if (CanSendHit())
            RPC_TakeDamageForceCharacter(character.data.ReduceDamage(damage), kickDirection, kickForce);
    }

    public override void TakeDamageLPC(int damage) => TakeDamageCharacterLPC(damage);

    public override void TakeDamageForceLPC(int damage, float kickDirection, float kickForce) => TakeDamageForceCharacterLPC(damage, kickDirection, kickForce);

    /// <summary>
    /// A throw needs only a ready connection and does not go through CanSendHit.
    /// </summary>
    public override void ThrowLPC(Vector3 direction)
    {
        if (NetworkManager.IsReadyForRPC(this))
            RPC_Throw(direction);
    }

    /// <summary>Master only.</summary>
    public void SetCharacterCurrentHealthLPC(float health) => RPC_SetCharacterCurrentHealth(health);

    /// <summary>Plays an attack on the peers nearby and starts its cooldown. Master only.</summary>
    internal void AttackLPC(PlayerEntity? victim) => RPC_Attack(victim);

    protected override void SendHealth() => SetCharacterCurrentHealthLPC(Health);

    /// <summary>
    /// The message makes the peers show the death, while character.Die runs only on the peer that
    /// executes this method.
    /// </summary>
    protected override void Die()
    {
        RPC_DyingCharacter();
        character.Die();
    }

    protected override void ShowHit()
    {
        Animation_Damaged();
        character.data.audio.Audio_Damaged(character.Position);
        SpawnHitParticle();
    }

    bool CanSendHit() => CanSendHit(LocalizationManager.GetLocalizeData().cantHitCharacterAdventure);

    [RemoteCall(To.Master, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_TakeDamageCharacter(int damage);

    /// <summary>
    /// The one call here that anyone may send; the others accept only the master.
    /// </summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_TakeDamageForceCharacter(int damage, float kickDirection, float kickForce);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_Throw([InRange(-100, 100)] Vector3 direction);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetCharacterCurrentHealth(float health);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_DyingCharacter();

    /// <summary>
    /// Peers outside the radius do not get the message, so the cooldown set in its handler does not
    /// start there.
    /// </summary>
    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Crowd, Radius = AgentMotion.Radius)]
    private partial void RPC_Attack(PlayerEntity? victim);

    void OnRPC_TakeDamageCharacter(int damage, CallInfo call) => ApplyHit(damage, call);

    void OnRPC_TakeDamageForceCharacter(int damage, float kickDirection, float kickForce, CallInfo call) => ApplyHit(damage, kickDirection, kickForce, call);

    void OnRPC_Throw(Vector3 direction) => ApplyThrow(direction);

    void OnRPC_SetCharacterCurrentHealth(float health) => ApplyHealth(health);

    void OnRPC_DyingCharacter()
    {
        // Also stops a repeated message, which would otherwise play the death and start the corpse
        // routine twice.
        if (character is not { isDead: false })
            return;
        character.ClearTargets();
        // behaviourState is set to null just after this, so a dead villager ends without one
        // whatever this call picks. Setting the health to 0 there keeps stats.IsDead in agreement
        // with isDead on each receiving peer.
        character.SetStateByBehaviour();
        (character.behaviourState, character.isDead, characterSMR.isDead, character.stats.health) = (null, true, true, 0);
        // From here on searches of the active list miss it, although the entity itself remains for
        // the corpse.
        CharacterSystem.RemoveActiveCharacter(character, isAlsoHide: false);
        boxCollider.Enabled = false;
        // isDead has to be true by now, because UpdateCharacterAnimations then returns at once and
        // cannot replace the death animation with a pose. Animation_Die also ends a pose set by a
        // player, whose pause would freeze the animation.
        Animation_Die();
        character.data.audio.Audio_Death(character.Position);
        SpawnHitParticle();
        StartRoutine(character.DropCorpse(View.Follow));
    }

    void OnRPC_Attack(PlayerEntity? victim)
    {
        // An attack message that arrives after the death is ignored. Otherwise the cooldown counts
        // from this peer's own time: with a delay of 1.5, a message handled at 20 sets 21.5.
        if (character is not { isDead: false })
            return;
        (character.attackCDTime, character.isSteady) = (Time.Now + character.data.attackDelay, false);
        // Resets the current pose to None, so the next animation update picks and sets a pose
        // afresh.
        Animation_Attack();
        character.data.audio.Audio_Attack(character.Position);
        // Continues only on the peer that owns the victim; an attack without a victim, or with one
        // that is already gone, ends here too.
        if (victim.OrNull() is not { IsMine: true, Local: { } local })
            return;
        // Only a villager that attacks the local player can appear on the death screen.
        deathCameraController ??= DeathCameraController.Build(Transform);
        // The camera is built on the first such attack and kept for later ones, and it exists
        // before the player learns of the attacker.
        local.SetCharacterAttacker(this);
    }
}
