namespace Tamberlyn.Game;

/// <summary>How many rivers a land has and how they run.</summary>
public sealed partial class RiverData : EngineObject;
