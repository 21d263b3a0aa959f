namespace Tamberlyn.Game;

// The tuning of the fishing rod, in "Settings/Player".

public sealed class FishingConfig
{
    /// <summary>In seconds.</summary>
    public float fishingDuration = 1;

    /// <summary>The length of the line in first person, in blocks.</summary>
    public float maxRange = 1;
}

public sealed class DraggingConfig
{
    /// <summary>A multiple of the dragged player's own speed.</summary>
    public float draggingSpeed = 1;

    /// <summary>The reach of the rod against entities, in blocks.</summary>
    public float maxRange = 1;
}
