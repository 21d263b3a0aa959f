namespace Tamberlyn.Game;

/// <summary>Animator parameters, still poses and sounds.</summary>
public sealed partial class CreatureEntity
{
    enum Gait { Idle, Walk, Run, Swim }

    /// <summary>Below this visible speed, in blocks per second, the legs stop.</summary>
    const float MinWalkSpeed = 0.15f;

    /// <summary>When the attack clips strike, in seconds after their start.</summary>
    const float StrikeDelay = 0.3f;

    /// <summary>Seconds between idle calls. One with every idle clip would be tiring, above all from a pet.</summary>
    static readonly FloatRange idleSoundInterval = new(8, 25);

    Animator? animator;
    Gait gait;
    float idleClipEndTime;
    float attackShownTime = float.NegativeInfinity;
    float idleSoundTime = Time.Now + Random.Shared.NextSingle() * 15;
    readonly AgentFootsteps footsteps = new();

    /// <summary>Whether a chosen clip has replaced the normal animation.</summary>
    public bool IsPoseAnimator => animator is { Controller: null };

    public IReadOnlyCollection<AnimationClip> GetClips() => Model.Figure.Model.Animations?.Clips ?? [];

    /// <summary>Shows only that clip until <see cref="SetNormalAnimator"/>.</summary>
    public void SetPoseAnimator(AnimationClip clip)
    {
        animator?.Controller = null;
        animator?.Play(clip);
    }

    public void SetNormalAnimator() => animator?.Controller = Model.Figure.Model.Animations;

    public void PauseAnimation(bool value) => animator?.Speed = value ? 0 : 1;

    /// <summary>Chooses the gait from what the body does, so that the legs never move on the spot and never rest while it travels.</summary>
    internal void UpdateCreatureAnimations()
    {
        if (animator is null || creature.isDead)
            return;
        AnticipateAttack();
        var next = ChooseGait();
        if (next != gait)
        {
            gait = next;
            animator.SetBool("IsWalk", gait == Gait.Walk);
            animator.SetBool("IsRun", gait == Gait.Run);
            animator.SetBool("IsSwim", gait == Gait.Swim);
        }
        if (gait == Gait.Idle)
            Animation_Idle();
        else
            Model.SetSpeed(View.Speed, isRunning: gait == Gait.Run);
    }

    Gait ChooseGait()
    {
        var isMoving = View.Speed > MinWalkSpeed;
        if (creature.usedAsMount)
            return isMoving ? Gait.Run : Gait.Idle;
        if (creature.IsFish)
            return creature.moveState == MoveState.Swim && isMoving ? Gait.Swim : Gait.Idle;
        // A swimmer bobs out of the water now and then.
        if (creature.moveState == MoveState.Swim || creature.moveState == MoveState.Walk && creature.IsDrowning && !creature.isGrounded)
            return Gait.Swim;
        // A bird's run is its flight.
        if (creature.IsBird && (creature.moveState == MoveState.Fly || !creature.isGrounded && creature.IsInAir))
            return Gait.Run;
        return creature.inputMove == default || !isMoving && creature.isGrounded ? Gait.Idle : creature.isAccelerated || Model.TrotsInsteadOfWalking ? Gait.Run : Gait.Walk;
    }

    void Animation_Idle()
    {
        var data = creature.CreatureData;
        if (Time.Now < idleClipEndTime || data.idleAnimations.Length == 0)
            return;
        var idleId = Random.Shared.Next(data.idleAnimations.Length);
        idleClipEndTime = Time.Now + data.idleAnimations[idleId].Length;
        animator!.SetInt("IdleNum", idleId);
        if (Time.Now < idleSoundTime || data.idle.Length == 0 || animator.GetState().Tag != "Idle")
            return;
        idleSoundTime = Time.Now + idleSoundInterval.PickRandom();
        AudioManager.Instance.PlaySoundAtPosition(data.idle[Math.Min(idleId, data.idle.Length - 1)], creature.Position);
    }

    /// <summary>
    /// Begins the attack clip before the creature deals damage: when its target is about to be in reach, or its cooldown about to end. So the victim
    /// sees and hears the attack coming, and the strike meets the damage.
    /// </summary>
    void AnticipateAttack()
    {
        if (creature is not { visibleState: Creature.VisibleState.Mad, isScaryTarget: false } || creature.attackCDTime > Time.Now + StrikeDelay
            || Time.Now < attackShownTime + creature.CreatureData.attackDelay * 0.9f
            || (creature.targetBot.OrNull()?.Transform ?? creature.nearPlayer.OrNull()?.Transform) is not { } target)
            return;
        if (CreatureSystem.IsCanAttack(creature, target.Position, View.Speed * StrikeDelay))
            ShowAttack();
    }

    void ShowAttack()
    {
        attackShownTime = Time.Now;
        Animation_Attack();
        Audio_Attack();
    }

    void Animation_Attack() => animator?.Play("Attack");

    void Animation_Damaged() => animator?.Play("Damage");

    void Animation_Die() => animator?.SetBool("IsDying", true);

    void Audio_Attack() => PlayRandomAudio(creature.CreatureData.attack);

    void Audio_Damaged() => PlayRandomAudio(creature.CreatureData.takeDamage);

    void Audio_Death() => PlayRandomAudio(creature.CreatureData.death);

    void UpdateStepSound() => footsteps.Update(creature.Position, isMoving: gait != Gait.Idle, creature.CreatureData.movement);

    AudioClip? PlayRandomAudio(AudioClip[] clips)
    {
        var clip = clips.Length > 0 ? clips[Random.Shared.Next(clips.Length)] : null;
        AudioManager.Instance.PlaySoundAtPosition(clip, creature.Position);
        return clip;
    }
}
