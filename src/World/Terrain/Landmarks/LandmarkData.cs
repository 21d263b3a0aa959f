namespace Tamberlyn.World;

public enum LandmarkKind { Massif, Volcano, TableMountain, Monolith, Towers, Escarpment }

/// <summary>The mountains that give a biome something to walk towards. See <see cref="LandmarkBuilder"/>.</summary>
public sealed class LandmarkData : EngineObject
{
    public LandmarkKind kind;

    /// <summary>Min and max height of the summit above the water level.</summary>
    public Vector2Int height;

    /// <summary>Min and max distance from the center to the foot.</summary>
    public Vector2Int radius;

    /// <summary>Min distance between the centers of two landmarks.</summary>
    public int spacing = 180;

    /// <summary>Whether landmarks may also rise from deep water.</summary>
    public bool standsInWater;

    /// <summary>Height of a volcano's crater floor above the water level. Below it, the crater holds the biome's liquid.</summary>
    public int craterFloor;

    /// <summary>Radius of a volcano's crater, as a fraction of the whole.</summary>
    public float craterSize = 0.2f;

    /// <summary>The radius of one rock tower.</summary>
    public Vector2Int towerRadius = new(8, 13);

    /// <summary>Height of the hill under the rock towers.</summary>
    public int hillHeight = 6;
}
