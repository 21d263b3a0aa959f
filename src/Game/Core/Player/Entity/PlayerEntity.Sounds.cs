namespace Tamberlyn.Game;

/// <summary>The player's sound effects.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Distance between footsteps, in blocks.</summary>
    const float StepLength = 2.1f;

    Vector3 lastFootstepCheckPosition;
    float distanceSinceFootstep;

    /// <summary>Plays the ground block's footstep sound, unless the player is crouching or swimming.</summary>
    void UpdateFootsteps()
    {
        var displacement = Transform.Position - lastFootstepCheckPosition;
        lastFootstepCheckPosition = Transform.Position;
        if (!stateData.isGrounded || stateData.isCrouched || stateData.isSwim)
            return;
        distanceSinceFootstep += MathF.Min(MathF.Sqrt(displacement.X * displacement.X + displacement.Z * displacement.Z), StepLength);
        if (distanceSinceFootstep < StepLength)
            return;
        distanceSinceFootstep = 0;
        var ground = Vector3Int.CellOf(Transform.Position - new Vector3(0, 0.1f, 0));
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(ground)) is { step.Length: > 0 } block)
            AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(block.step, ground);
    }
}
