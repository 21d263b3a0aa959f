namespace Tamberlyn.Game;

/// <summary>The one looping sound of a kind of block. It sits on the nearest such block found so far and queues the others as candidates.</summary>
sealed class BlockSoundSource
{
    const int MaxCandidates = 100;

    readonly Queue<Vector3Int> candidates = new(MaxCandidates);

    public BlockSoundSource(int blockId, string clipName, Transform parent)
    {
        BlockId = blockId;
        Source = new SceneObject(clipName, parent).Add<AudioSource>();
        Source.Enabled = false;
        // The volume is faded here; the source only pans.
        (Source.Loop, Source.SpatialBlend, Source.MinDistance) = (true, 1, Source.MaxDistance);
        Source.Clip = Assets.Load<AudioClip>($"Sounds/World/{clipName}");
    }

    public int BlockId { get; }

    AudioSource Source { get; }

    /// <summary>The block that the sound sits on, if any.</summary>
    Vector3Int? Cell { get; set; }

    public void Offer(Vector3Int cell, Vector3 listener)
    {
        if (Cell is not { } current || Vector3.DistanceSquared(cell, listener) < Vector3.DistanceSquared(current, listener))
        {
            Cell = cell;
            Source.Transform.Position = cell;
        }
        else if (candidates.Count < MaxCandidates)
            candidates.Enqueue(cell);
    }

    /// <summary>If the block is gone, moves to one of its neighbors, or else to the oldest candidate that still exists.</summary>
    public void Validate()
    {
        if (Cell is { } old && BlockProvider.Get(old) != BlockId)
        {
            Cell = null;
            foreach (var direction in FaceUtil.DirectionFaces)
                DynamicAudioSource.TryPlaceAudioAt(old + direction);
        }
        while (Cell is null && candidates.TryDequeue(out var candidate))
            DynamicAudioSource.TryPlaceAudioAt(candidate);
    }

    public void UpdateVolume(Vector3 listener, float range)
    {
        var distance = Cell is { } cell ? Vector3.Distance(cell, listener) : float.PositiveInfinity;
        Source.Volume = Math.Max(1 - distance / range, 0) * SettingsManager.SoundVolume;
        if (distance != range)
            Source.Enabled = distance < range;
    }
}
