namespace Tamberlyn.Engine;

/// <summary>The machine lacks something that the program needs; the message is for the player.</summary>
public sealed class PlatformException(string message) : Exception(message);
