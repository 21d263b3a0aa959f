namespace Tamberlyn.Game;

/// <summary>Which houses and people make a village, and how it lies in the land.</summary>
public sealed partial class VillageData : EngineObject;
