namespace Tamberlyn.Engine;

/// <summary>The program can't start; the message is for the person who started it.</summary>
public sealed class StartException(string message) : Exception(message);
