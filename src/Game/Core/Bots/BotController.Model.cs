using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What is seen and heard of a bot. Every peer derives the gait from the object's movement; strikes and greetings are sent.</summary>
public sealed partial class BotController
{
    // Blocks per second: below which the legs stop, and at which the walk clip keeps the feet on the ground.
    const float MinWalkSpeed = 0.3f, WalkClipSpeed = 2;

    /// <summary>Per second.</summary>
    const float SpeedLerpSpeed = 10;

    public readonly AnimationData animationData = new();
    public CharacterSMR smr = null!;
    public CharacterAnimationController cac = null!;
    public CharacterHealthBar healthBar = null!;

    readonly AgentFootsteps footsteps = new();
    BoxCollider hitBox = null!;
    Vector3 previousPosition;
    float visibleSpeed;
    float gestureEndTime;

    static CharacterAudioData Audio => BotsDatabase.Instance.audioData;

    /// <summary>Plays a strike on the peers nearby. Master only.</summary>
    internal void AttackLPC() => RPC_Attack();

    /// <summary>Plays a greeting on the peers nearby. Master only.</summary>
    internal void GreetLPC() => RPC_Greet();

    protected override void OnLateFrame()
    {
        var position = Transform.Position;
        var step = ((position - previousPosition) with { Y = 0 }).Length();
        previousPosition = position;
        if (!smr.isModelTurnedOn || stateData.IsDead || Time.Delta <= 0)
            return;
        // The limit hides the jump of a respawn.
        visibleSpeed = float.Lerp(visibleSpeed, MathF.Min(step / Time.Delta, 2 * memory.WalkSpeed), MathF.Min(SpeedLerpSpeed * Time.Delta, 1));
        var isMoving = visibleSpeed > MinWalkSpeed;
        animationData.isSwimming = Agent.IsWater(Vector3Int.CellOf(position + Vector3.UnitY * 0.1f)) && !MovePhysics.IsBlocked(Vector3Int.CellOf(position - Vector3.UnitY * 0.1f));
        (animationData.isGrounded, animationData.isWalking, animationData.speed) = (true, isMoving, isMoving ? visibleSpeed / WalkClipSpeed : 0);
        if (Time.Now >= gestureEndTime)
            animationData.gesture = 0;
        cac.ApplyAnimationData(animationData);
        footsteps.Update(position, isMoving && !animationData.isSwimming, Audio.movement);
    }

    void BuildModel()
    {
        smr = CharacterSMR.Build(Transform);
        cac = SceneObject.Add<CharacterAnimationController>();
        cac.SetAnimator(smr.Animator);
        healthBar = CharacterHealthBar.Build(Transform, () => HasIdentity ? (float)stateData.health / descriptor.baseHealth : 0);
        hitBox = CharacterEntity.BuildHitBox(Transform);
    }

    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Crowd, Radius = AgentMotion.Radius)]
    private partial void RPC_Attack();

    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Frequent, Radius = AgentMotion.Radius)]
    private partial void RPC_Greet();

    void OnRPC_Attack()
    {
        if (stateData.IsDead)
            return;
        cac.SetHit(animationData);
        Audio.Audio_Attack(Transform.Position);
    }

    void OnRPC_Greet()
    {
        if (stateData.IsDead)
            return;
        gestureEndTime = Time.Now + BotGreetPlayer.GreetingSeconds;
        cac.SetGreetingPlayer(animationData);
    }

    void ShowDamage()
    {
        cac.SetDamaged(animationData);
        Audio.Audio_Damaged(Transform.Position);
        ParticleManager.SpawnHitParticle(Transform.Position + Vector3.UnitY);
    }

    void ShowDeath()
    {
        Audio.Audio_Death(Transform.Position);
        ParticleManager.SpawnHitParticle(Transform.Position + Vector3.UnitY);
    }

    void SetDeadPose(bool isDead)
    {
        (smr.isDead, hitBox.Enabled) = (isDead, !isDead);
        if (isDead)
            cac.SetDead(animationData);
        else
            cac.SetIdle(animationData);
    }
}
