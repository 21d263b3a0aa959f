/*
 * Appends each message that arrives while the component is enabled to one growing text, then
 * writes that whole text to the label.
 */
using System.Text;

namespace Tamberlyn.Game;

/// <summary>Shows the log in the <see cref="Text"/> component of its object.</summary>
public sealed class LogManager : Component
{
    readonly StringBuilder _log = new();

    protected override void OnEnable() => Log.Written += HandleLog;

    protected override void OnDisable() => Log.Written -= HandleLog;

    void HandleLog(string logString, string stackTrace, LogKind type)
    {
        _log.Append($"\n [{type}] : {logString}");
        // The stack trace is added for exceptions only, which keeps other entries to one header
        // each.
        if (type == LogKind.Exception)
            _log.Append('\n').Append(stackTrace);
        if (Get<Text>() is { } label)
            label.Value = _log.ToString();
    }
}
