using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>
/// Debug messages (<c>D</c>) are prefixed with the calling file and method. By convention, classes control them with
/// <c>isDebug</c>, <c>debugColor</c> and <c>debugPrio</c>, a mask in which bit p - 1 enables messages of priority p.
/// </summary>
public static partial class Log
{
    public static void D(string? message, [CallerFilePath] string name = "", [CallerMemberName] string method = "") =>
        Info($"{File(name)}: {method}() {message}");

    public static void D(bool isDebug, string? message, [CallerFilePath] string name = "", [CallerMemberName] string method = "")
    {
        if (isDebug)
            D(message, name, method);
    }

    public static void D(string? message, int allowPrio, int prio, [CallerFilePath] string name = "", [CallerMemberName] string method = "")
    {
        if (IsAllowed(allowPrio, prio))
            Info($"{File(name)}: {method}() {message} ({prio})");
    }

    public static void D(string? message, Color color, [CallerFilePath] string name = "", [CallerMemberName] string method = "") =>
        Info(Tag($"{File(name)}: {method}() {message}", color));

    /// <summary>Traces that the method was reached.</summary>
    public static void D(Color color, [CallerFilePath] string name = "", [CallerMemberName] string method = "") =>
        Info(Tag($"{File(name)}: {method}()", color));

    public static void D(string? message, Color color, int allowPrio, int prio, [CallerFilePath] string name = "", [CallerMemberName] string method = "")
    {
        if (IsAllowed(allowPrio, prio))
            Info(Tag($"{File(name)}: {method}() {message} ({prio})", color));
    }

    public static void D(Color color, int allowPrio, int prio, [CallerFilePath] string name = "", [CallerMemberName] string method = "")
    {
        if (IsAllowed(allowPrio, prio))
            Info(Tag($"{File(name)}: {method}() ({prio})", color));
    }

    /// <summary>Encloses the text in a color tag, which UI texts understand.</summary>
    public static string Tag(string text, Color color) =>
        $"<color=#{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}>{text}</color>";

    static bool IsAllowed(int allowPrio, int prio) => (allowPrio >> (prio - 1) & 1) == 1;

    static string File(string path) => Path.GetFileNameWithoutExtension(path);
}
