namespace Tamberlyn.Engine;

/// <summary>The application can't start. The message is shown to the user.</summary>
public sealed class StartupException(string message) : Exception(message);
