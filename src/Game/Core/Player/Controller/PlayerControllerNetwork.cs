/*
 * Carries animation state from the player's own machine to the others. OnInput captures the
 * animator on the peer with input authority, NetworkTick copies that input into the networked
 * properties on the state authority, and peers with neither authority write the properties to
 * their animator. Spawned subscribes to the runner, without which OnInput and OnPlayerLeft would
 * not be called, and Despawned unsubscribes.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Replicates a player's animation parameters: the owner sends them every tick and the other peers apply them to their proxy.
/// The position is replicated by the <see cref="NetworkTransform"/> on the same object.
/// </summary>
public sealed partial class PlayerControllerNetwork : NetworkBehaviour, IRunnerListener
{
    PlayerEntity _playerEntity = null!;
    /// <summary>
    /// Kept so that Despawned leaves the same runner that Spawned joined; null if the object was
    /// never spawned.
    /// </summary>
    Runner? subscribedRunner;

    /// <summary>
    /// A new parameter needs a property here, a field in PlayerNetworkedInput, and a line each in
    /// CaptureInput, Publish and ApplyToAnimator.
    /// </summary>
    [Networked] public partial float Speed { get; set; }
    [Networked] public partial bool IsGrounded { get; set; }
    [Networked] public partial bool IsWalking { get; set; }
    [Networked] public partial bool IsRunning { get; set; }
    [Networked] public partial bool IsJump { get; set; }
    [Networked] public partial bool IsFlying { get; set; }
    [Networked] public partial bool IsCrouched { get; set; }
    [Networked] public partial bool IsSwimming { get; set; }
    [Networked] public partial bool IsDead { get; set; }
    [Networked] public partial bool IsEating { get; set; }

    protected override void OnCreate() => _playerEntity = Get<PlayerEntity>()!;

    protected override void Spawned()
    {
        subscribedRunner = Runner;
        subscribedRunner!.AddListener(this);
    }

    protected override void Despawned() => subscribedRunner?.RemoveListener(this);

    protected override void NetworkTick()
    {
        // At most one case runs. Without input for this tick, the state authority reads its own
        // animator only for a player in a vehicle; otherwise the last values stand. A peer with
        // only input authority does nothing, because its animator is the source and replicated
        // values would overwrite it.
        if (HasStateAuthority && TryGetInput(out PlayerNetworkedInput input))
            Publish(input);
        else if (HasStateAuthority && _playerEntity.IsInVehicle)
            Publish(CaptureInput());
        else if (!HasStateAuthority && !HasInputAuthority)
            ApplyToAnimator();
    }

    void IRunnerListener.OnInput(Runner runner, TickInput input)
    {
        // In a vehicle the transport's inputs are sent instead of the animation state, which
        // NetworkTick therefore captures in a case of its own. On foot the model must exist, since
        // CaptureInput reads its parameters.
        if (HasInputAuthority && _playerEntity.IsInVehicle)
            input.Set(_playerEntity.ActiveTransport!.GetInputs());
        else if (HasInputAuthority && _playerEntity.animator.model.Exists())
            input.Set(CaptureInput());
    }

    /// <summary>Despawns the object of a player who left, perhaps earlier, while the last master was silent. Its state authority has passed to the master by now.</summary>
    void IRunnerListener.OnPlayerLeft(Runner runner, PlayerRef player)
    {
        // Tests this object's own player and not the argument, so any later departure also clears
        // an object left behind by an earlier one.
        if (!HasStateAuthority || runner.IsActive(_playerEntity.GetPlayer()))
            return;
        // Announced before the despawn, while the entity that holds the nickname is still in
        // place.
        NetworkManager.RPC_OnPlayerLeftRoom(runner, _playerEntity.Nickname);
        runner.Despawn(Object);
    }

    PlayerNetworkedInput CaptureInput()
    {
        var animator = _playerEntity.animator;
        var input = new PlayerNetworkedInput
        {
            speed = animator.GetModelFloat(PlayerEntity.ModelFloat.Speed),
            isGrounded = Get(PlayerEntity.ModelBool.IsGrounded),
            isWalking = Get(PlayerEntity.ModelBool.IsWalking),
            isRunning = Get(PlayerEntity.ModelBool.IsRunning),
            isJump = Get(PlayerEntity.ModelBool.IsJump),
            isFlying = Get(PlayerEntity.ModelBool.IsFlying),
            isCrouched = Get(PlayerEntity.ModelBool.IsCrouched),
            isSwimming = Get(PlayerEntity.ModelBool.IsSwimming),
            isDead = Get(PlayerEntity.ModelBool.IsDead),
            isEating = Get(PlayerEntity.ModelBool.IsEating),
        };
        // While the local player waits for a teleport, both stay at their zero defaults. An entity
        // without a Local still fills them in. Publish reads neither.
        if (_playerEntity.Local is not { NeedTeleport: true })
            (input.playerPosition, input.playerRotation) = (Transform.Position, Transform.Euler);
        return input;

        // Flags travel as 1 or 0, and Publish reads any nonzero value as true.
        int Get(PlayerEntity.ModelBool name) => animator.GetModelBool(name) ? 1 : 0;
    }

    /// <summary>
    /// Call it only with state authority, as both cases in NetworkTick do.
    /// </summary>
    void Publish(in PlayerNetworkedInput input)
    {
        Speed = input.speed;
        IsGrounded = input.isGrounded != 0;
        IsWalking = input.isWalking != 0;
        IsRunning = input.isRunning != 0;
        IsJump = input.isJump != 0;
        IsFlying = input.isFlying != 0;
        IsCrouched = input.isCrouched != 0;
        IsSwimming = input.isSwimming != 0;
        IsDead = input.isDead != 0;
        IsEating = input.isEating != 0;
    }

    /// <summary>
    /// Writes the full set on each call, so a proxy reaches the current state even if it missed
    /// earlier changes.
    /// </summary>
    void ApplyToAnimator()
    {
        var animator = _playerEntity.animator;
        animator.UpdateModelFloat(PlayerEntity.ModelFloat.Speed, Speed);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsGrounded, IsGrounded);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsWalking, IsWalking);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsRunning, IsRunning);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsJump, IsJump);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsFlying, IsFlying);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsCrouched, IsCrouched);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsSwimming, IsSwimming);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsDead, IsDead);
        animator.UpdateModelBool(PlayerEntity.ModelBool.IsEating, IsEating);
    }
}
