using System.Reflection;
using System.Runtime.CompilerServices;
using Tamberlyn.Engine;
using Xunit.Sdk;

[assembly: Tamberlyn.Testing.FailOnLoggedErrors]

namespace Tamberlyn.Testing;

/// <summary>Runs <see cref="LogGuard.Verify"/> after every test of the assembly.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class FailOnLoggedErrorsAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest)
    {
        // A test in a collection of its own runs in parallel with the others; this process's log is theirs.
        if (!methodUnderTest.ReflectedType!.IsDefined(typeof(CollectionAttribute), inherit: true))
            LogGuard.Verify();
    }
}

/// <summary>
/// Fails a test on a logged error or exception that it did not expect. The engine catches and logs what callbacks throw, so without this
/// a component could throw in every frame while its test passes.
/// </summary>
static class LogGuard
{
    static readonly List<string> errors = [];
    static readonly List<(string Text, bool IsRequired)> expectations = [];
    static List<string>? captured;

    /// <summary>The current test must log at least one error that contains this text.</summary>
    public static void Expect(string text) => AddExpectation(text, isRequired: true);

    /// <summary>The current test may log errors that contain this text.</summary>
    public static void Allow(string text) => AddExpectation(text, isRequired: false);

    /// <summary>Returns the messages of every kind that are logged during the action. Errors among them are the caller's to check.</summary>
    public static List<string> Capture(Action action)
    {
        var messages = new List<string>();
        lock (errors)
            captured = messages;
        try
        {
            action();
        }
        finally
        {
            lock (errors)
                captured = null;
        }
        return messages;
    }

    /// <summary>Throws if the errors since the last call differ from the expected ones.</summary>
    public static void Verify()
    {
        List<string> problems;
        lock (errors)
        {
            problems =
            [
                .. errors.Where(error => !expectations.Exists(expected => error.Contains(expected.Text))).Distinct().Take(5)
                    .Select(static error => $"Unexpected error in the log (if it is intended, call LogGuard.Expect): {error}"),
                .. expectations.Where(static expected => expected.IsRequired && !errors.Exists(error => error.Contains(expected.Text)))
                    .Select(static expected => $"No logged error contains \"{expected.Text}\""),
            ];
            Reset();
        }
        if (problems.Count > 0)
            throw new XunitException(string.Join('\n', problems));
    }

    /// <summary>Forgets the errors so far. Fixtures call it after destroying what the previous test left behind.</summary>
    public static void Reset()
    {
        lock (errors)
        {
            errors.Clear();
            expectations.Clear();
        }
    }

    [ModuleInitializer]
    internal static void Subscribe() => Log.WrittenAnyThread += static (text, trace, kind) =>
    {
        lock (errors)
        {
            if (captured is not null)
                captured.Add(text);
            else if (kind is LogKind.Error or LogKind.Exception or LogKind.Assert)
                errors.Add($"{text}\n{trace}".TrimEnd());
        }
    };

    static void AddExpectation(string text, bool isRequired)
    {
        lock (errors)
            expectations.Add((text, isRequired));
    }
}
