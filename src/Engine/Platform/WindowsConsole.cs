using System.Runtime.InteropServices;
using System.Text;

namespace Tamberlyn.Engine;

/// <summary>Makes a console on Windows behave like a terminal on other systems, where these methods do nothing.</summary>
public static partial class WindowsConsole
{
    /// <summary>Replaces the code page of the system's language, which lacks most letters. To be called before anything is read or written.</summary>
    public static void UseUnicode()
    {
        if (!OperatingSystem.IsWindows())
            return;
        Console.OutputEncoding = Encoding.UTF8;
        // What is typed into a console can't be read as UTF-8.
        Console.InputEncoding = Console.IsInputRedirected ? Encoding.UTF8 : Encoding.Unicode;
    }

    /// <summary>Closes the console that Windows opens when a player clicks the game's icon. One that a shell or a script uses stays.</summary>
    public static void CloseUnshared()
    {
        if (!OperatingSystem.IsWindows() || CountProcesses(new uint[1], 1) != 1)
            return;
        // The console's handles can be given to other files from now on.
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        Close();
    }

    [LibraryImport("kernel32", EntryPoint = "GetConsoleProcessList")]
    private static partial uint CountProcesses([Out] uint[] ids, uint length);

    [LibraryImport("kernel32", EntryPoint = "FreeConsole")]
    private static partial int Close();
}
