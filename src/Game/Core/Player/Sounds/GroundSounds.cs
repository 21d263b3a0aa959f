namespace Tamberlyn.Game;

/// <summary>Derives footsteps, jumps, landings and swim strokes from a position alone, so that it works for remote players too.</summary>
sealed class GroundSounds(Action<AudioClip[]> play, Action playSwim)
{
    /// <summary>Blocks per footstep or stroke.</summary>
    const float stepLength = 1.2f;

    // Added to the feet's height before rounding down: a jump finds its ground until half a block up, a step only when standing on it.
    const float JumpProbeHeight = 0.01f;
    const float StepProbeHeight = 0.49f;

    const float MinFallPerFrame = 0.00001f;

    static readonly Vector3[] corners = [new(0.2f, 0, 0.2f), new(0.2f, 0, 0.8f), new(0.8f, 0, 0.2f), new(0.8f, 0, 0.8f)];

    Cooldown stepCooldown = new(0.6f), groundCooldown = new(0.5f), jumpCooldown = new(0.3f), landingCooldown = new(0.3f), swimCooldown = new(1);
    bool isShouldPlayJumpSound, isJumpSoundPlayed, isShouldPlayGroundedSound, isGroundedSoundPlayed;
    Vector3? stepPrevPos;
    float stepAccumulated;

    /// <summary>Called once per frame with the position of the feet.</summary>
    public void CreateStepSound(Vector3 position, float now)
    {
        var displacement = position - (stepPrevPos ?? position);
        stepPrevPos = position;
        ArmJumpAndLanding(displacement.Y, now);
        stepAccumulated += float.Hypot(displacement.X, displacement.Z);
        if (GetBlock(position + Vector3.UnitY) is { type: BlockType.Liquid } liquid)
        {
            if (stepAccumulated <= stepLength || !swimCooldown.TryStart(now))
                return;
            stepAccumulated = 0;
            if (liquid.id == BlockDataBase.WaterID)
                playSwim();
            return;
        }
        if (isShouldPlayJumpSound && !isJumpSoundPlayed && TryStep(position, JumpProbeHeight, now))
        {
            (isShouldPlayJumpSound, isJumpSoundPlayed) = (false, true);
            jumpCooldown.Start(now);
        }
        if (isShouldPlayGroundedSound && !isGroundedSoundPlayed && TryStep(position, StepProbeHeight, now))
        {
            (isShouldPlayGroundedSound, isGroundedSoundPlayed) = (false, true);
            landingCooldown.Start(now);
        }
        if (stepAccumulated > stepLength && stepCooldown.IsOver(now))
            TryStep(position, StepProbeHeight, now);
    }

    void ArmJumpAndLanding(float rise, float now)
    {
        var isFalling = rise < -MinFallPerFrame;
        if (jumpCooldown.IsOver(now))
        {
            isShouldPlayJumpSound |= rise > 0 && !isJumpSoundPlayed;
            isJumpSoundPlayed &= !isFalling;
        }
        if (landingCooldown.IsOver(now))
        {
            isShouldPlayGroundedSound |= isFalling && !isGroundedSoundPlayed;
            isGroundedSoundPlayed = false;
        }
    }

    bool TryStep(Vector3 position, float probeHeight, float now)
    {
        if (!PlaySoundDependOnGround(position + new Vector3(0, probeHeight, 0), now))
            return false;
        stepAccumulated = 0;
        stepCooldown.Start(now);
        return true;
    }

    /// <summary>Plays the step sound of the block under the center of the feet, or else under a corner. False if there is no ground.</summary>
    bool PlaySoundDependOnGround(Vector3 probe, float now)
    {
        if (GetStepClips(probe + new Vector3(0.5f, 0, 0.5f)) is { } centerClips)
        {
            if (groundCooldown.TryStart(now))
                play(centerClips);
            return true;
        }
        foreach (var corner in corners)
            if (GetStepClips(probe + corner) is { } clips)
            {
                play(clips);
                return true;
            }
        return false;
    }

    static AudioClip[]? GetStepClips(Vector3 point) => GetBlock(point) is { passability: BlockPassability.NotPassable, step.Length: > 0 } block ? block.step : null;

    static BlockData? GetBlock(Vector3 point) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(Vector3Int.Truncate(Vector3.Round(point, MidpointRounding.ToNegativeInfinity))));
}
