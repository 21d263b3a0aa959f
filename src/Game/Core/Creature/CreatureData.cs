namespace Tamberlyn.Game;

/// <summary>What a kind of animal, monster or villager is like.</summary>
public sealed partial class CreatureData : EngineObject;
