namespace Tamberlyn.World;

/// <summary>A kind of creature or villager, as far as the generation of structures and villages needs to know it.</summary>
public abstract class InhabitantData : EngineObject
{
    public int id;

    /// <summary>Stands at a market stall.</summary>
    public virtual bool IsStanding => false;

    /// <summary>Attacks players. It keeps away from the market, and from where new players start.</summary>
    public virtual bool IsHostile => false;

    /// <summary>Half extents of the box that collides with blocks.</summary>
    public virtual Vector3 HalfExtents => default;

    /// <summary>A villager type and how many of it spawn with a village or structure.</summary>
    public sealed class CharacterProbability
    {
        public InhabitantData? character;
        public Vector2Int minMax;
    }
}
