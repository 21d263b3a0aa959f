namespace Tamberlyn.Game;

/// <summary>What one hears of the player.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Blocks between two steps.</summary>
    const float StepLength = 2.1f;

    Vector3 soundPosition;
    float walked;

    /// <summary>The ground sounds under the feet, but not under those who sneak.</summary>
    void UpdateSteps()
    {
        var way = Transform.Position - soundPosition;
        soundPosition = Transform.Position;
        if (!stateData.isGrounded || stateData.isCrouched || stateData.isSwim)
            return;
        walked += MathF.Min(MathF.Sqrt(way.X * way.X + way.Z * way.Z), StepLength);
        if (walked < StepLength)
            return;
        walked = 0;
        var ground = Vector3Int.CellOf(Transform.Position - new Vector3(0, 0.1f, 0));
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(ground)) is { step.Length: > 0 } block)
            AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(block.step, ground);
    }
}
