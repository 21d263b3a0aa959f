/*
 * Prints the help or runs the game, turning three expected exception types into an error message
 * and exit code 2.
 */
using Tamberlyn.Engine;
using Tamberlyn.Game;

WindowsConsole.UseUnicode();
if (args.Contains("--help"))
{
    Console.WriteLine(CommandLine.Help);
    return 0;
}
try
{
    return GameStart.Run(CommandLine.Parse(args));
}
catch (Exception error) when (error is StartupException or DriveException or DataException)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
