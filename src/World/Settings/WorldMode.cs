namespace Tamberlyn.Game;

// The namespace is part of the id of a remote call.
public enum WorldMode { Survival, Building, Adventure, Battle }
